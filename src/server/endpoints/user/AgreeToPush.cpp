/*
 * Writes the player's two choices about push messages, general and at night, to the account; any
 * number but 0 agrees.
 */
#include "game/protocol/UserBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

Answer<RSBPushAgree> AgreeToPush(Call& call, const RQBPushAgree& request) {
    call.account.agreesToPush = request.push != 0;
    call.account.agreesToNightPush = request.night != 0;
    call.store.WriteAccount(call.account);
    return RSBPushAgree();
}

const Endpoint kEndpoint(AgreeToPush, Access::Player);

} // namespace
} // namespace server
