/*
 * Fills one line of the ranking from a player's `RankData`, and adds the reward that
 * `GetRankingReward` finds for the rank. The background and the medal are each picked from a group
 * by index, so the order of the linked objects matters.
 */
#include "game/stage/challenge/UIScrollItemChallengeRanking.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/stage/challenge/ChallengeRewards.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIScrollItemChallengeRanking) {
    FIELD(mBackgroundGroup);
    FIELD(mMedals);
    FIELD(mRank);
    FIELD(mIcon);
    FIELD(mName);
    FIELD(mTrophy);
    FIELD(mStandardItem);
    FIELD(mRewardCount);
}

void UIScrollItemChallengeRanking::SetInfo(const RankData& data) {
    // The player is recognized by rank, compared with the cached challenge info, so that must be
    // up to date before the list is filled.
    const bool isPlayer = data.rank == CachingManager::Instance()->GetLastChallengeInfo().rank;
    ShowOnly(mBackgroundGroup, isPlayer ? 1 : 0);
    // Turns a rank into an index and keeps it within the group: with four medals, rank 1 gives 0
    // and rank 9 gives 3. The group must not be empty.
    ShowOnly(mMedals, std::clamp(data.rank, 1, static_cast<int>(mMedals.size())) - 1);
    mRank->SetText(std::to_string(data.rank));
    mName->SetText(data.name);
    mTrophy->SetText(UIUtils::GetCountComma(data.trophy));
    // An avatar without a row in the item table leaves the picture as it is.
    if (const auto avatar = TableStore::GetNullableData<ItemTable>(data.avatar)) mIcon->SetSprite(avatar->icon);
    SetRwardItem(data.rank);
}

void UIScrollItemChallengeRanking::SetRwardItem(int ranking) {
    const RowRef<ChallengeRankingRward> reward = GetRankingReward(ranking);
    mStandardItem->Object().SetActive(reward != nullptr);
    if (!reward) return;
    mStandardItem->SetSprite(TableStore::GetData<ItemTable>(reward->rewardId)->icon);
    mRewardCount->SetText(UIUtils::GetCountComma(reward->rewardCount));
}

} // namespace game
