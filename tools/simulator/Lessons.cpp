/*
 * Collects the tutorial rows whose condition value is strictly below the limit, 4 but not 5 for a
 * limit of 5, and caches their indexes as seen in one call.
 */
#include "simulator/Lessons.h"

#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StoryRows.h"

namespace simulator {

using namespace game;

void SeeLessons(int beforeStage) {
    std::vector<int> seen;
    for (const RowRef<TutorialTable>& lesson : TableStore::Rows<TutorialTable>()) {
        if (lesson->conditionValue < beforeStage) seen.push_back(lesson->index);
    }
    CachingManager::Instance()->AddTutorialCache(seen);
}

} // namespace simulator
