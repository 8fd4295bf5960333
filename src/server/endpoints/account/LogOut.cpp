/*
 * Clears the session in the call, which Server::Serve then carries over to the peer.
 */
#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

Answer<RSAccountLogOutPacket> LogOut(Call& call, const RQAccountLogOutPacket&) {
    call.session.reset();
    return RSAccountLogOutPacket();
}

const Endpoint kEndpoint(LogOut, Access::Player);

} // namespace
} // namespace server
