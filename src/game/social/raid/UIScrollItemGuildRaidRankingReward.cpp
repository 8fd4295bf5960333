/*
 * Fills one row of the ranking prizes. The text for the ranks arrives ready made from the popup,
 * so this row knows nothing of ranges.
 */
#include "game/social/raid/UIScrollItemGuildRaidRankingReward.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UIScrollItemGuildRaidRankingReward) {
    FIELD(mLabelRanking);
    FIELD(mStandardItem);
}

void UIScrollItemGuildRaidRankingReward::SetInfo(std::string_view ranks, int rewardId, int rewardCount) {
    mLabelRanking->SetText(ranks);
    mStandardItem->Show(rewardId, rewardCount);
}

} // namespace game
