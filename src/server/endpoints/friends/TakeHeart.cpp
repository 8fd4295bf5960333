/*
 * Lets the player take a heart from a friend. It makes sure there is one, stores the player's new
 * heart data, and then marks the heart as taken.
 */
#include "engine/core/Text.h"
#include "game/protocol/FriendBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Merge.h"
#include "server/Players.h"

namespace server {
namespace {

/// The game adds the heart itself, and sends the new total.
Answer<RSFriendHeartReceivePacketBody> TakeHeart(Call& call, const RQFriendHeartReceivePacketBody& request) {
    const int64_t userKey = call.account.userKey;
    const int64_t friendKey = ParseNumber<int64_t>(request.friendKey).value_or(0);
    const std::optional<Friendship> friendship = call.store.FriendOf(userKey, friendKey);
    // 0 covers both a key that is no friend's and a friend with nothing to take.
    const int64_t heart = friendship ? HeartToTake(call.account, *friendship, call.now) : 0;
    if (heart == 0) return ResponseError::NO_FRIEND_HEART;

    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        Replace(tabs.heart, request.heart);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    // Comes after the change is stored, so a refused change leaves the heart there for another
    // try.
    call.store.TakeHeart(userKey, friendKey, heart);
    return RSFriendHeartReceivePacketBody();
}

const Endpoint kEndpoint(TakeHeart, Access::Change);

} // namespace
} // namespace server
