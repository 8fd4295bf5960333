/*
 * Withdraws the player's own application to a guild.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

Answer<RSGuildCancelPacketBody> CancelApplication(Call& call, const RQGuildCancelPacketBody& request) {
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(call.account.userKey);
    // A member's place doesn't pass, so nobody leaves a guild this way; LeaveGuild.cpp handles
    // that.
    if (!place || place->isMember || place->guildId != request.id) return ResponseError::GUILD_TOO_LATE;
    call.store.RemoveGuildPlace(*place);
    return RSGuildCancelPacketBody();
}

const Endpoint kEndpoint(CancelApplication, Access::Player);

} // namespace
} // namespace server
