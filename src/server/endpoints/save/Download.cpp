/*
 * Sends the player the whole stored save, with the opened mails and a verdict on how the device's
 * own copy relates to it. The account's current sync id is noted in the call as the answered one.
 */
#include "server/Endpoint.h"
#include "server/Purchases.h"

namespace server {
namespace {

// The order decides: deeds are compared before ids, so even a device that sends the id 0 gets
// HoldsYours if its deeds are among the former ones.
StateOrigin OriginFor(const Call& call, int64_t deeds) {
    if (std::ranges::count(call.account.formerDeeds, deeds) > 0) return StateOrigin::HoldsYours;
    if (call.sentId == 0) return StateOrigin::Unknown;
    if (call.sentId == call.account.syncId || std::ranges::count(call.account.formerIds, call.sentId) > 0)
        return StateOrigin::FromYours;
    return call.surroundings.isBundled ? StateOrigin::Yields : StateOrigin::Elsewhere;
}

Answer<RSCacheDownloadAllPacket> Download(Call& call, const RQCacheDownloadAllPacket& request) {
    std::optional<AllTabs> tabs = call.store.ReadTabs(call.account.userKey);
    if (!tabs) return ResponseError::SYSTEM_ERROR;
    AddCashLimits(call, *tabs);
    call.answeredId = call.account.syncId;
    // The tabs are moved away here, so the cash limits must be added before.
    RSCacheDownloadAllPacket answer{std::move(*tabs)};
    answer.origin = static_cast<int16_t>(OriginFor(call, request.deeds));
    answer.openedMails = call.store.OpenedMails(call.account.userKey);
    return answer;
}

const Endpoint kEndpoint(Download, Access::Player);

} // namespace
} // namespace server
