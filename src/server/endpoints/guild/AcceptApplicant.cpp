/*
 * Makes an applicant a member of the leader's guild and notes it in the guild chat.
 */
#include "game/protocol/GuildBodies.h"
#include "game/tables/TextIds.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildApprovePacketBody> AcceptApplicant(Call& call, const RQGuildApprovePacketBody& request) {
    const std::optional<GuildData> guild = LedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_LEADER;
    std::optional<GuildPlace> place = call.store.GuildPlaceOf(request.departmentUserKey);
    // Applicants and members share one kind of place, told apart by isMember. Too late means the
    // application is gone, already accepted, or with another guild.
    if (!place || place->isMember || place->guildId != guild->id) return ResponseError::GUILD_TOO_LATE;
    if (!HasRoom(call, *guild)) return ResponseError::GUILD_FULL;

    place->isMember = true;
    // From here on the time is that of joining, not of applying.
    place->since = call.now;
    call.store.SetGuildPlace(*place);
    NoteInGuildChat(call, guild->id, place->userKey, TextId::GuildJoinedBy);
    return RSGuildApprovePacketBody{.joinType = guild->joinType, .joinLv = guild->joinLv};
}

const Endpoint kEndpoint(AcceptApplicant, Access::Player);

} // namespace
} // namespace server
