#pragma once

#include "game/protocol/RewardItem.h"

#include <span>
#include <vector>

namespace game::UIUtils {

/// Appends the reward. An entry for the same item leaves the list, and its quantity is added to the new one.
void AddRewardItemItem(std::vector<RewardItem>& rewardItems, RewardItem addItem);
/// How many of them went to the mailbox.
int GetMailSendCount(std::span<const RewardItem> items);
/// Opens the single reward popup, unless there are no items.
void ShowRewardPopup(std::span<const RewardItem> items);
/// Opens the single reward popup for one item, the tall one for more, and nothing for none.
void ShowRewards(std::span<const RewardItem> items);

} // namespace game::UIUtils
