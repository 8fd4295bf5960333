/*
 * Takes the player out of their guild and notes it in the chat.
 */
#include "game/protocol/GuildBodies.h"
#include "game/tables/TextIds.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildWithdrawPacketBody> Leave(Call& call, const RQGuildWithdrawPacketBody&) {
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(call.account.userKey);
    // An applicant is refused here and goes through CancelApplication instead.
    if (!place || !place->isMember) return ResponseError::GUILD_NOT_MEMBER;
    // Noted first, while the player still has a place in the guild.
    NoteInGuildChat(call, place->guildId, call.account.userKey, TextId::GuildLeftBy);
    LeaveGuild(call.store, call.account.userKey);
    return RSGuildWithdrawPacketBody();
}

const Endpoint kEndpoint(Leave, Access::Player);

} // namespace
} // namespace server
