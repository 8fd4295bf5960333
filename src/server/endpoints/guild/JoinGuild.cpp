#include "game/protocol/GuildBodies.h"
#include "game/tables/TextIds.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// More applicants than that have to come back later.
constexpr int kMostPlaces = 100;

/// The stage that counts is the one in the stored save.
Answer<RSGuildRequestPacketBody> JoinGuild(Call& call, const RQGuildRequestPacketBody& request) {
    if (call.store.GuildPlaceOf(call.account.userKey)) return ResponseError::GUILD_ALREADY_JOINED;
    const std::optional<GuildData> guild = call.store.ReadGuild(request.id);
    if (!guild) return ResponseError::GUILD_NOT_FOUND;
    if (!HasStageFor(call, guild->joinLv)) return ResponseError::GUILD_STAGE_TOO_LOW;
    if (!HasRoom(call, *guild) || std::ssize(call.store.GuildPlacesIn(guild->id)) >= kMostPlaces)
        return ResponseError::GUILD_FULL;

    const bool isMember = guild->joinType <= 0;
    call.store.SetGuildPlace({call.account.userKey, guild->id, isMember, call.now});
    if (isMember) NoteInGuildChat(call, guild->id, call.account.userKey, TextId::GuildJoinedBy);
    return RSGuildRequestPacketBody{true};
}

const Endpoint kEndpoint(JoinGuild, Access::Player);

} // namespace
} // namespace server
