/*
 * Removes the members picked by the leader from the guild and notes each departure in its chat.
 */
#include "game/protocol/GuildBodies.h"
#include "game/tables/TextIds.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// Some may have left already; the others go all the same.
Answer<RSGuildFiredPacketBody> ExpelMembers(Call& call, const RQGuildFiredPacketBody& request) {
    if (!LedGuild(call, request.id)) return ResponseError::GUILD_NOT_LEADER;
    bool hasExpelled = false;
    // Goes through the guild's places rather than the requested keys, so a stranger's key or one
    // listed twice has no effect.
    for (const GuildPlace& place : call.store.GuildPlacesIn(request.id)) {
        const bool isMeant = std::ranges::find(request.fireusers, place.userKey) != request.fireusers.end();
        // Applicants are left to RefuseApplicant, and leaders can't expel themselves.
        if (!isMeant || !place.isMember || place.userKey == call.account.userKey) continue;
        call.store.RemoveGuildPlace(place);
        NoteInGuildChat(call, request.id, place.userKey, TextId::GuildLeftBy);
        hasExpelled = true;
    }
    if (!hasExpelled) return ResponseError::GUILD_TOO_LATE;
    return RSGuildFiredPacketBody();
}

const Endpoint kEndpoint(ExpelMembers, Access::Player);

} // namespace
} // namespace server
