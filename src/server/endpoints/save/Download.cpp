#include "server/Endpoint.h"
#include "server/Purchases.h"

namespace server {
namespace {

Answer<RSCacheDownloadAllPacket> Download(Call& call, const RQCacheDownloadAllPacket&) {
    std::optional<AllTabs> tabs = call.store.ReadTabs(call.account.userKey);
    if (!tabs) return ResponseError::SYSTEM_ERROR;
    AddCashLimits(call, *tabs);
    call.answeredId = call.account.syncId;
    return RSCacheDownloadAllPacket{std::move(*tabs)};
}

const Endpoint kEndpoint(Download, Access::Player);

} // namespace
} // namespace server
