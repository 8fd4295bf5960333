/*
 * Passes the lead of a guild to another of its members.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildDelegationPacketBody> HandOver(Call& call, const RQGuildDelegationPacketBody& request) {
    // The guild comes from the player's own place, not from an id in the request.
    std::optional<GuildData> guild = OwnGuild(call);
    if (!guild || guild->leader != call.account.userKey) return ResponseError::GUILD_NOT_LEADER;
    const std::optional<GuildPlace> heir = call.store.GuildPlaceOf(request.departmentUserKey);
    if (!heir || !heir->isMember || heir->guildId != guild->id) return ResponseError::GUILD_TOO_LATE;
    guild->leader = heir->userKey;
    // Only the leader changes. The places stay as they are, so the former leader remains a member.
    call.store.WriteGuild(*guild);
    return RSGuildDelegationPacketBody{true};
}

const Endpoint kEndpoint(HandOver, Access::Player);

} // namespace
} // namespace server
