/*
 * Gives a heart to a guild mate. Membership of the requested guild is checked first, and a heart
 * that GiveGuildHeart doesn't give is answered as too late.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildHeartHelpPacketBody> GiveHeart(Call& call, const RQGuildHeartHelpPacketBody& request) {
    if (!JoinedGuild(call, request.id)) return ResponseError::GUILD_NOT_MEMBER;
    if (!GiveGuildHeart(call, request.id, call.account.userKey, request.helpuserKey, request.helptime))
        return ResponseError::GUILD_TOO_LATE;
    return RSGuildHeartHelpPacketBody();
}

const Endpoint kEndpoint(GiveHeart, Access::Player);

} // namespace
} // namespace server
