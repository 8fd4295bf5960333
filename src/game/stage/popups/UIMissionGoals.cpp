/*
 * Fills a fixed set of slots with goals, each as the icon of its block and a count, or the word
 * for all when the count is 0.
 */
#include "game/stage/popups/UIMissionGoals.h"

#include "engine/core/Describe.h"
#include "engine/ui/Grid.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/BlockRows.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIMissionGoal) {
    FIELD(mIcon);
    FIELD(mCount);
}

DESCRIBE(UIMissionGoals) {
    FIELD(mMissionUiTable);
    FIELD(mGoals);
}

void UIMissionGoal::Set(const BlockData& block, int count) {
    SetSprite(mIcon, GoalIconOf(block));
    SetText(mCount, count > 0 ? std::to_string(count) : TextTables::GetText(TextId::GoalAll));
}

void UIMissionGoals::SetInfo(const GoalCounts& goals) {
    size_t used = 0;
    for (const GoalCount& goal : goals) {
        const RowRef<BlockData> block = TableStore::GetNullableData<BlockData>(goal.blockId);
        // The index moves on only when a slot is filled, so an unknown block between two known
        // ones leaves these in slots 0 and 1.
        if (block && used < mGoals.size()) mGoals[used++]->Set(*block, goal.count);
    }
    // Hides what a longer list filled before, ahead of the layout by Reposition.
    for (size_t slot = 0; slot < mGoals.size(); ++slot) mGoals[slot]->Object().SetActive(slot < used);
    mMissionUiTable->Reposition();
}

} // namespace game
