#pragma once

namespace game {

bool OnFriendSNSRewardMessage(const struct FriendSNSRewardMsg&);

/// The reward for having all the friends that the social network can give. It is given once.
struct FriendSNSRewardMsg {
    int rewardItemId = 0;
    int rewardItemCount = 0;
    static constexpr auto kHandler = OnFriendSNSRewardMessage;
};

} // namespace game
