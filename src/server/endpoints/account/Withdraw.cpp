/*
 * Marks the account as withdrawn but keeps its record, takes the player out of others' sight, and
 * ends the session.
 */
#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/Removal.h"

namespace server {
namespace {

Answer<RSUserWithDrawPacket> Withdraw(Call& call, const RQUserWithDrawPacket&) {
    call.account.withdrawn = call.now;
    call.store.WriteAccount(call.account);
    LeaveOthers(call.store, call.account.userKey);
    call.session.reset();
    return RSUserWithDrawPacket();
}

const Endpoint kEndpoint(Withdraw, Access::Player);

} // namespace
} // namespace server
