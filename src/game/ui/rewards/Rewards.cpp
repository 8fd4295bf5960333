/*
 * Merges rewards into a list by item, counts those sent by mail, and picks the popup that shows
 * them. The popups get their own copy of the items.
 */
#include "game/ui/rewards/Rewards.h"

#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/rewards/UIRewardTallPopUp.h"
#include "game/ui/windows/UIManager.h"

namespace game::UIUtils {

void AddRewardItemItem(std::vector<RewardItem>& rewardItems, RewardItem addItem) {
    const auto same = std::ranges::find(rewardItems, addItem.itemId, &RewardItem::itemId);
    if (same != rewardItems.end()) {
        // The quantity is read before the erase, which invalidates the iterator. An old entry of 3
        // and a new one of 2 leave one entry of 5 at the end, with the new one's other fields.
        addItem.quantity += same->quantity;
        rewardItems.erase(same);
    }
    rewardItems.push_back(addItem);
}

int GetMailSendCount(std::span<const RewardItem> items) {
    return static_cast<int>(std::ranges::count(items, 1, &RewardItem::byMail));
}

void ShowRewardPopup(std::span<const RewardItem> items) {
    if (items.empty()) return;
    UIManager::Instance()->OpenModalWindow<UIRewardSinglePopUp>({.mRewards = {items.begin(), items.end()}});
}

void ShowRewards(std::span<const RewardItem> items) {
    if (items.size() <= 1) return ShowRewardPopup(items);
    UIManager::Instance()->OpenModalWindow<UIRewardTallPopUp>({.mRewards = {items.begin(), items.end()}});
}

} // namespace game::UIUtils
