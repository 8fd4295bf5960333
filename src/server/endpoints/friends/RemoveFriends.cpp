#include "engine/core/Text.h"
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"

namespace server {
namespace {

constexpr size_t kMostRemoved = 1000;

/// Those who have left in the meantime don't keep the others from going. It is refused only if none was a friend.
Answer<RSBFriendDeletePacketBody> RemoveFriends(Call& call, const RQBFriendDeletePacketBody& request) {
    if (request.friends.size() > kMostRemoved) return ResponseError::NOT_ALLOWED_ACCESS;
    bool hasRemoved = false;
    for (const std::string& keyText : request.friends) {
        const int64_t key = ParseNumber<int64_t>(keyText).value_or(0);
        if (!call.store.FriendOf(call.account.userKey, key)) continue;
        call.store.RemoveFriend(call.account.userKey, key);
        hasRemoved = true;
    }
    if (!hasRemoved) return ResponseError::NO_FRIEND_REQUEST;
    return RSBFriendDeletePacketBody();
}

const Endpoint kEndpoint(RemoveFriends, Access::Player);

} // namespace
} // namespace server
