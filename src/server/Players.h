#pragma once

// What players are to each other: their cards, friendships and invitations.

#include "server/Call.h"

namespace server {

/// Whether two players know each other from the game or from the social network. Each kind has a limit of its own.
enum class Meeting { InGame, Social };

/// Unanswered ones that a player may have sent.
inline constexpr int kMostInvitations = 100;

/// Lets others see how far the player has come.
void ShowToOthers(Store& store, const Account& account, const AllTabs& tabs);

/// As the game keeps a friend, an invitation or a suggestion.
FriendData FriendDataOf(const PlayerCard& card);
/// Empty for a player who is gone.
std::optional<FriendData> FriendDataOf(Call& call, int64_t userKey);

/// The player's id in the social network; 0 for none.
int64_t SocialIdOf(Store& store, int64_t userKey);

/// Days are the player's own. After a journey west what was done on a later date counts until that is over.
bool IsToday(const Account& account, int64_t time, int64_t now);
int64_t EndOfToday(const Account& account, int64_t now);

/// When the friend's heart came that is taken next; 0 if none waits. Each does until the end of the day after: who gets
/// it late in the evening plays on in the morning.
int64_t HeartToTake(const Account& account, const Friendship& friendship, int64_t now);

void Invite(Call& call, int64_t from, int64_t to, Meeting meeting);
/// Answers `NONE`, or whose list has no room: `FRIEND_FULL_ME` is `userKey`'s.
[[nodiscard]] ResponseError Befriend(Call& call, int64_t userKey, int64_t other, Meeting meeting);

} // namespace server
