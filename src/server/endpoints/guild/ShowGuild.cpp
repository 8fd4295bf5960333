/*
 * Describes a guild and the people in it. The guild is settled first; then its places are turned
 * into entries with name, points and state, as far as the player may see them.
 */
#include "game/protocol/ChallengeSeason.h"
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildGetInfoPacketBody> ShowGuild(Call& call, const RQGuildGetInfoPacketBody& request) {
    const int64_t userKey = call.account.userKey;
    const std::optional<GuildPlace> own = call.store.GuildPlaceOf(userKey);
    // 0 asks for the player's own guild. An application counts too, so an applicant sees the guild
    // applied to.
    const int64_t id = request.id == 0 && own ? own->guildId : request.id;
    RSGuildGetInfoPacketBody answer{.departmentData = SeenGuild(call, id)};
    if (!answer.departmentData) return ResponseError::GUILD_NOT_FOUND;

    const int64_t season = ChallengeSeasonAt(call.now);
    // Set before the loop, which needs it to decide who sees the applicants.
    answer.management = answer.departmentData->leader == userKey;
    for (const GuildPlace& place : call.store.GuildPlacesIn(id)) {
        // Applicants are shown only to the leader and to themselves. With 5 members and 2
        // applicants, the leader gets 7 entries, either applicant 6 and others 5, if each has a
        // card.
        if (!place.isMember && !answer.management && place.userKey != userKey) continue;
        const std::optional<PlayerCard> card = call.store.ReadCard(place.userKey);
        if (!card) continue;
        const GuildJoinState state = place.isMember ? GuildJoinState::JOINED : GuildJoinState::JOINWAIT;
        answer.members.push_back({.userKey = place.userKey,
                                  .name = card->name,
                                  .charId = card->avatar,
                                  .departmentId = id,
                                  .point = call.store.RaidPointsOf(season, RaidSide::Player, place.userKey),
                                  .finalStage = card->lastStage,
                                  .time = card->lastSeen,
                                  .state = static_cast<int16_t>(state)});
    }
    return answer;
}

const Endpoint kEndpoint(ShowGuild, Access::Player);

} // namespace
} // namespace server
