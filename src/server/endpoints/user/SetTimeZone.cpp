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
    account.timeZone = request.timeZone;
    account.timeGap = TimeGapOf(account.timeZone, call.now).value_or(0);
    call.store.WriteAccount(account);
    return RSUserTimeZonePacketBody{account.timeGap, account.timeZone};
}

const Endpoint kEndpoint(SetTimeZone, Access::Player);

} // namespace
} // namespace server
