/*
 * Builds sorted and grouped lists of the event rows, which the getters hand out without searching
 * the tables. The lists hold what was loaded when the wrapping ran, so each wrapping has to follow
 * the loading of its table.
 */
#include "game/tables/lookups/EventTables.h"

#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/QuestRows.h"

namespace game {

void EventTables::WrappingBingoQuest() {
    // Sorting comes before grouping because grouping keeps the order of its input, which leaves
    // the quests of a day by index.
    mDayBingoQuest = GroupedBy(&QuestBaseTable::group, SortedBy(&QuestBaseTable::index));
    for (const auto& [day, quests] : mDayBingoQuest) mMaxBingoDay = std::max(mMaxBingoDay, day);
}

void EventTables::WrappingBingoReward() {
    mDayBingoReward = GroupedBy(&EventBingoRewardTable::group, SortedBy(&EventBingoRewardTable::rewardBox));
}

void EventTables::WrappingWaffle() {
    mWaffleAddRewardTabls = SortedBy(&EventWaffleTable::index);
    mWaffleGachaRewardTabls = SortedBy(&EventWaffleGachaTable::index);
}

void EventTables::WrappingNightShift() {
    mLightShiftAddRewardTabls = SortedBy(&EventNightShiftTable::index);
}

const RowList<QuestBaseTable>* EventTables::GetBingoQuestTable(int group) const {
    return FindIn(mDayBingoQuest, group);
}

const RowList<EventBingoRewardTable>* EventTables::GetBingoRewardTable(int group) const {
    return FindIn(mDayBingoReward, group);
}

} // namespace game
