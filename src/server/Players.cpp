/*
 * Works out what players see of each other and when a day begins for them. Cards are written by
 * ShowToOthers and turned into FriendData for the game; Befriend checks the limits and then writes
 * both sides of a friendship. All day reckoning goes through LocalDay, so hearts and day ends
 * agree on the same calendar.
 */
#include "server/Players.h"
#include "engine/core/Text.h"
#include "server/Neighbours.h"

namespace server {
namespace {

constexpr int64_t kInvitationSeconds = 14 * kDaySeconds;

// With a timeGap of 7200, time 82800 is already on day 1.
int64_t LocalDay(const Account& account, int64_t time) {
    return (time + account.timeGap) / kDaySeconds;
}

/// For a friend with this id in the social network. One who has none there is a friend of the game.
bool HasRoom(Call& call, int64_t userKey, int64_t socialId) {
    const bool isSocial = socialId > 0;
    const auto isOfThatKind = [isSocial](const Friendship& each) { return (each.facebook > 0) == isSocial; };
    const int limit = isSocial ? call.catalogue.contents.friendMaxSns : call.catalogue.contents.friendMax;
    // Neighbours have no limit, or their lists would fill up and later players couldn't befriend
    // them.
    return IsNeighbour(userKey) || std::ranges::count_if(call.store.FriendsOf(userKey), isOfThatKind) < limit;
}

} // namespace

void ShowToOthers(Store& store, const Account& account, const AllTabs& tabs) {
    store.WriteCard({.userKey = account.userKey,
                     .name = account.name,
                     .avatar = tabs.user.avatar,
                     .lastStage = tabs.star.finalStage,
                     .lastSeen = account.lastSeen,
                     .country = account.country,
                     .gold = std::max<int64_t>(tabs.gold.gold, 0),
                     .diamonds = std::max<int64_t>(tabs.diamond.diamond, 0)});
}

FriendData FriendDataOf(const PlayerCard& card) {
    return {.lastStage = card.lastStage,
            .avatar = card.avatar,
            .buddy = card.avatar,
            .friendKey = card.userKey,
            .lastTime = card.lastSeen,
            .name = card.name};
}

std::optional<FriendData> FriendDataOf(Call& call, int64_t userKey) {
    const std::optional<PlayerCard> card = call.store.ReadCard(userKey);
    if (!card) return std::nullopt;
    FriendData data = FriendDataOf(*card);
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(userKey);
    // A place without isMember shows no guild.
    if (place && place->isMember) data.departmentId = place->guildId;
    return data;
}

int64_t SocialIdOf(Store& store, int64_t userKey) {
    for (const Identity& identity : store.SocialIdentitiesOf(userKey)) {
        // An id that is no number counts as none.
        if (identity.type == LoginType::Facebook) return ParseNumber<int64_t>(identity.uid).value_or(0);
    }
    return 0;
}

bool IsToday(const Account& account, int64_t time, int64_t now) {
    constexpr int64_t kLongestWayBack = 2; // Over the date line. What lies further ahead tells of a wrong clock.
    // If today is day 10, times on days 10 to 12 count, those on day 9 or 13 don't. A time of 0
    // means that it never happened.
    const int64_t ahead = LocalDay(account, time) - LocalDay(account, now);
    return time != 0 && 0 <= ahead && ahead <= kLongestWayBack;
}

int64_t EndOfToday(const Account& account, int64_t now) {
    // The first second of the next local day, turned back into the server's time.
    return (LocalDay(account, now) + 1) * kDaySeconds - account.timeGap;
}

int64_t HeartToTake(const Account& account, const Friendship& friendship, int64_t now) {
    // The earlier heart is tried first, since it runs out first. Asking again with a day less lets
    // yesterday's hearts count.
    for (const int64_t heart : {friendship.earlier, friendship.received}) {
        if (IsToday(account, heart, now) || IsToday(account, heart, now - kDaySeconds)) return heart;
    }
    return 0;
}

void Invite(Call& call, int64_t from, int64_t to, Meeting meeting) {
    call.store.AddInvitation({from, to, call.now, call.now + kInvitationSeconds, meeting == Meeting::Social});
}

ResponseError Befriend(Call& call, int64_t userKey, int64_t other, Meeting meeting) {
    // In a meeting in the game the id is 0, which makes HasRoom and the new entry count it as a
    // friend of the game.
    const auto idOf = [&](int64_t whom) { return meeting == Meeting::Social ? SocialIdOf(call.store, whom) : 0; };
    // Both lists are checked before either is written, so a full one leaves no one-sided
    // friendship. Each list is judged by the id of the friend it would gain.
    if (!HasRoom(call, userKey, idOf(other))) return ResponseError::FRIEND_FULL_ME;
    if (!HasRoom(call, other, idOf(userKey))) return ResponseError::FRIEND_FULL_OTHER;
    const auto add = [&](int64_t whose, int64_t whom) {
        call.store.AddFriend(whose, {.friendKey = whom, .since = call.now, .facebook = idOf(whom)});
        // Run for both sides, this clears invitations in either direction.
        call.store.RemoveInvitation(whose, whom);
    };
    add(userKey, other);
    add(other, userKey);
    return ResponseError::NONE;
}

} // namespace server
