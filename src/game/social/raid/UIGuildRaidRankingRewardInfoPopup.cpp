/*
 * Shows the season's prizes by rank, with neighbouring ranks of equal prize folded into one row.
 * `SetInfo` keeps the result of `WrapTable`, and the list's row callback reads it by index.
 */
#include "game/social/raid/UIGuildRaidRankingRewardInfoPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/raid/UIScrollItemGuildRaidRankingReward.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/GuildRows.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIGuildRaidRankingRewardInfoPopup) {
    FIELD(mListView);
}

std::vector<UIGuildRaidRankingRewardInfoPopup::WrappingRaidRankingRewardTable>
UIGuildRaidRankingRewardInfoPopup::WrapTable() {
    std::vector<WrappingRaidRankingRewardTable> ranges;
    for (const RowRef<RaidRankingRewardTable>& rank : TableStore::Rows<RaidRankingRewardTable>()) {
        // Only the last range is compared, so the result depends on the order of the table's rows.
        // If ranks 4, 5 and 6 bring the same, the first opens a range 4 to 4 and the next two
        // stretch it to 6.
        const bool isSame = !ranges.empty() && ranges.back().rewardId == rank->rewardId &&
                            ranges.back().rewardCount == rank->rewardCount;
        if (isSame) ranges.back().maxIndex = rank->index;
        else ranges.push_back({rank->index, rank->index, rank->rewardId, rank->rewardCount});
    }
    // Ranks without a prize go only after the folding. Skipped earlier, an empty rank 4 between
    // equal ranks 3 and 5 would vanish into a range 3 to 5.
    std::erase_if(ranges, [](const auto& range) { return range.rewardId == 0 || range.rewardCount == 0; });
    return ranges;
}

void UIGuildRaidRankingRewardInfoPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mWrappingTableList = WrapTable();
    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        const WrappingRaidRankingRewardTable& range = mWrappingTableList[index];
        const bool isLast = index + 1 == std::ssize(mWrappingTableList);
        std::string ranks = std::to_string(range.minIndex);
        // The table's last rank stands for all that follow.
        if (range.maxIndex != range.minIndex) ranks += fmt::format(" ~ {}", range.maxIndex);
        else if (isLast) ranks += " ~ ";
        row.Get<UIScrollItemGuildRaidRankingReward>().SetInfo(ranks, range.rewardId, range.rewardCount);
    };
    mListView->Init(static_cast<int>(mWrappingTableList.size()));
}

} // namespace game
