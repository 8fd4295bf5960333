#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSUserWithDrawPacket> Withdraw(Call& call, const RQUserWithDrawPacket&) {
    call.account.withdrawn = call.now;
    call.store.WriteAccount(call.account);
    call.store.LeaveRankings(call.account.userKey);
    call.store.LeaveRaids(call.account.userKey);
    LeaveGuild(call.store, call.account.userKey);
    call.store.RemoveFromPlayers(call.account.userKey);
    call.session.reset();
    return RSUserWithDrawPacket();
}

const Endpoint kEndpoint(Withdraw, Access::Player);

} // namespace
} // namespace server
