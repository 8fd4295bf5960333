#include "game/protocol/UserBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/TimeZones.h"

namespace server {
namespace {

/// The zone is no part of the tabs, so the sync id stays. One that we don't know counts as UTC.
Answer<RSUserTimeZonePacketBody> SetTimeZone(Call& call, const RQUserTimeZonePacketBody& request) {
    if (request.timeZone.empty() || request.timeZone.size() > kLongestWord) return ResponseError::NOT_ALLOWED_ACCESS;
    Account& account = call.account;
    const int64_t formerGap = account.timeGap;
    account.timeZone = request.timeZone;
    account.timeGap = TimeGapOf(account.timeZone, call.now).value_or(0);
    // The hearts that were sent keep their local date, so that each date has its own.
    const int64_t west = formerGap - account.timeGap;
    call.store.MoveSentHearts(account.userKey, west);
    if (account.heartTime != 0) account.heartTime += west;
    call.store.WriteAccount(account);
    return RSUserTimeZonePacketBody{account.timeGap, account.timeZone};
}

const Endpoint kEndpoint(SetTimeZone, Access::Player);

} // namespace
} // namespace server
