/*
 * Lets the leader turn down an application by removing the applicant's place, which leaves the
 * applicant free to apply again.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildRefusePacketBody> RefuseApplicant(Call& call, const RQGuildRefusePacketBody& request) {
    if (!LedGuild(call, request.id)) return ResponseError::GUILD_NOT_LEADER;
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(request.departmentUserKey);
    // Once accepted, the applicant is a member and can't be removed here; ExpelMembers does that.
    if (!place || place->isMember || place->guildId != request.id) return ResponseError::GUILD_TOO_LATE;
    call.store.RemoveGuildPlace(*place);
    return RSGuildRefusePacketBody{.id = request.id};
}

const Endpoint kEndpoint(RefuseApplicant, Access::Player);

} // namespace
} // namespace server
