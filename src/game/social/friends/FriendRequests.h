#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/FriendBodies.h"

// Whatever an answer changes stands in the save and in `FriendManager` before the callback runs.
namespace game {

/// With success the save has the server's lists, and `FriendManager` knows what is new in them.
Sent RequestFriendAll(Response<RSFriendAllPacketBody> callback);
/// The save keeps its lists, and the player sees nothing of it, even if it fails.
Sent RequestFriendsInSilence(Response<RSFriendAllPacketBody> callback);
/// With success there are new suggestions.
Sent RequestFriendRecommend(Response<RSFriendRecommendPacketBody> callback);
Sent RequestFriendFind(std::string_view nickName, Response<RSFriendFindPacketBody> callback);
/// By the key of a player, or by an id of the social network; the other is 0.
Sent RequestFriendRequest(int64_t friendKey, int64_t facebookId, Response<RSFriendRequestPacketBody> callback);
Sent RequestFriendApprove(int64_t friendKey, bool isApprove, Response<RSBFriendApprovePacketBody> callback);
Sent RequestFriendDelete(const std::vector<int64_t>& deleteFriends, Response<RSBFriendDeletePacketBody> callback);
/// The key 0 sends to every friend, which counts as one heart of the day.
Sent RequestFriendHeartSend(int64_t friendKey, Response<RSBFriendHeartSendPacketBody> callback);
/// With success the heart is the player's.
Sent RequestFriendHeartReceive(int64_t friendKey, Response<RSFriendHeartReceivePacketBody> callback);
Sent RequestFriendInfo(int64_t friendKey, Response<RSFriendInfo> callback);

} // namespace game
