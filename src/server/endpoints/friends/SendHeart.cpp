/*
 * Sends a heart to one friend or to all. The friends are gathered first, those served today are
 * dropped, and then the hearts and the player's daily count are written.
 */
#include "engine/core/Text.h"
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Players.h"

namespace server {
namespace {

/// Each friend gets one a day. Sending to all counts as one, and is never too many.
Answer<RSBFriendHeartSendPacketBody> SendHeart(Call& call, const RQBFriendHeartSendPacketBody& request) {
    Account& account = call.account;
    // Must come before the check against friendSendMax, or yesterday's count would still block
    // today.
    if (!IsToday(account, account.heartTime, call.now)) account.heartsSent = 0;

    // Unreadable text becomes -1, because 0 stands for all friends.
    const int64_t friendKey = ParseNumber<int64_t>(request.friendKey).value_or(-1);
    std::vector<Friendship> friends;
    if (friendKey == 0) {
        friends = call.store.FriendsOf(account.userKey);
    } else {
        const std::optional<Friendship> one = call.store.FriendOf(account.userKey, friendKey);
        if (!one) return ResponseError::NO_FRIEND_REQUEST;
        if (account.heartsSent >= call.catalogue.contents.friendSendMax) return ResponseError::NO_MORE_HEART_SEND;
        friends.push_back(*one);
    }
    std::erase_if(friends, [&](const Friendship& each) { return IsToday(account, each.sent, call.now); });
    // Reached with a single friend served today, with all of them served, or with no friends at
    // all.
    if (friends.empty()) return ResponseError::NO_MORE_HEART_SEND;

    for (const Friendship& each : friends) call.store.SendHeart(account.userKey, each.friendKey, call.now);
    ++account.heartsSent;
    // Dates the count, so that the next call can tell whether it is still today's.
    account.heartTime = call.now;
    call.store.WriteAccount(account);
    return RSBFriendHeartSendPacketBody();
}

const Endpoint kEndpoint(SendHeart, Access::Player);

} // namespace
} // namespace server
