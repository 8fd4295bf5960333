/*
 * Shows a player's profile, put together from the card, the season's rank and points, and the
 * guild. Friendship isn't asked for: a key with a card is enough.
 */
#include "engine/core/Text.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

Answer<RSFriendInfo> ShowFriend(Call& call, const RQFriendInfo& request) {
    const std::optional<PlayerCard> card = call.store.ReadCard(ParseNumber<int64_t>(request.friendKey).value_or(0));
    if (!card) return ResponseError::USER_NOT_FOUND;
    RSFriendInfo answer;
    answer.lastStage = card->lastStage;
    answer.lastTime = card->lastSeen;
    const int64_t season = ChallengeSeasonAt(call.now);
    answer.crank = call.store.RankOf(season, card->userKey);
    // Both fields carry the same number.
    answer.point = answer.spoint = call.store.RaidPointsOf(season, RaidSide::Player, card->userKey);
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(card->userKey);
    // An applicant has a place too, so without isMember the guild applied to would show as the
    // player's own. With no guild, deptName and badge keep their defaults.
    const std::optional<GuildData> guild =
        place && place->isMember ? call.store.ReadGuild(place->guildId) : std::nullopt;
    if (guild) {
        answer.deptName = guild->name;
        answer.badge = guild->badge;
    }
    return answer;
}

const Endpoint kEndpoint(ShowFriend, Access::Player);

} // namespace
} // namespace server
