/*
 * Removes a guild at its leader's request.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildDefusePacketBody> DissolveGuild(Call& call, const RQGuildDefusePacketBody& request) {
    const std::optional<GuildData> guild = LedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_LEADER;
    // The leader may be the last one left: a count of 1 passes, and 2 is refused until the other
    // has gone.
    if (guild->memberCnt > 1) return ResponseError::GUILD_NOT_EMPTY;
    call.store.RemoveGuild(guild->id);
    return RSGuildDefusePacketBody{true};
}

const Endpoint kEndpoint(DissolveGuild, Access::Player);

} // namespace
} // namespace server
