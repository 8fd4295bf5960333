/*
 * Makes another member the leader of a guild: the guild is found through the heir's place, not the
 * caller's, and is then stored with its new leader.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildDelegationPacketBody> HandOver(Call& call, const RQGuildDelegationPacketBody& request) {
    const std::optional<GuildPlace> heir = call.store.GuildPlaceOf(request.departmentUserKey);
    std::optional<GuildData> guild = heir ? LedGuild(call, heir->guildId) : std::nullopt;
    // Without an heir `guild` is empty too, so `heir` is read only when it is there.
    if (!guild || !heir->isMember) return ResponseError::GUILD_NOT_LEADER;
    guild->leader = heir->userKey;
    call.store.WriteGuild(*guild);
    return RSGuildDelegationPacketBody{true};
}

const Endpoint kEndpoint(HandOver, Access::Player);

} // namespace
} // namespace server
