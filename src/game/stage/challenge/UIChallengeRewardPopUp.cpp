/*
 * Fills the popup for one rank: title and symbol first, then the item with its name and count. The
 * title depends on the number of rows, the item on what `GetRankingReward` finds, so both rely on
 * the same table.
 */
#include "game/stage/challenge/UIChallengeRewardPopUp.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/stage/challenge/ChallengeRewards.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIChallengeRewardPopUp) {
    FIELD(mTitle);
    FIELD(mDesc);
    FIELD(mRankingSymbol);
    FIELD(mStandardItem);
}

void UIChallengeRewardPopUp::SetRankingIndex(int ranking) {
    const auto ranksWithOwnReward = std::ssize(GameTableManager::Instance()->GetRankingReardList());
    // The last row is shared by all the ranks after it, so it isn't anyone's own. With four rows,
    // ranks 1 to 3 are named in the title, and 4 or 0 gets the text for taking part.
    const bool hasOwnReward = ranking > 0 && ranking < ranksWithOwnReward;
    mRankingSymbol->SetActive(hasOwnReward);
    mTitle->SetText(hasOwnReward ? FilledText(TextId::RewardOfRank, ranking)
                                 : std::string(TextTables::GetText(TextId::RewardForTakingPart)));

    const RowRef<ChallengeRankingRward> reward = GetRankingReward(ranking);
    mStandardItem->Object().SetActive(reward != nullptr);
    // Clears the text, so that no earlier rank's reward stays on show.
    if (!reward) return mDesc->SetText("");
    mStandardItem->Show(reward->rewardId, reward->rewardCount);
    const int name = TableStore::GetData<ItemTable>(reward->rewardId)->name;
    mDesc->SetText(UIUtils::GetQuantityForX(name, reward->rewardCount));
}

} // namespace game
