#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/StageNumber.h"

namespace server {
namespace {

Answer<RSAccountAllPacketBody> ListIdentities(Call& call, const RQAccountAllPacketBody&) {
    const std::optional<AllTabs> tabs = call.store.ReadTabs(call.account.userKey);
    if (!tabs) return ResponseError::SYSTEM_ERROR;
    RSAccountAllPacketBody answer;
    // Who knows the name that a player signs in with has the game, and somebody else may sit at the device by now.
    for (const Identity& identity : call.store.SocialIdentitiesOf(call.account.userKey))
        answer.accounts.push_back({static_cast<int16_t>(identity.type), "", StageNumber(tabs->star.finalStage)});
    return answer;
}

const Endpoint kEndpoint(ListIdentities, Access::Player);

} // namespace
} // namespace server
