/*
 * Indexes the story and tutorial rows and answers which tutorial is due at a stage or in the
 * lobby. The two wrapping methods fill the maps that the lookups read, so they must run first.
 * Stage lookups go through TutorialsOf to get one condition's list, then through ForStage to pick
 * the row whose conditionValue equals the stage.
 */
#include "game/tables/lookups/StoryTables.h"

#include "game/tables/PlayerFacts.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/StoryRows.h"

namespace game {
namespace {

RowRef<TutorialTable> ForStage(const RowList<TutorialTable>* tutorials, int stage) {
    if (!tutorials) return nullptr;
    const auto found = FirstOf(tutorials, [stage](const TutorialTable& row) { return row.conditionValue == stage; });
    // A blank row rather than null, so a caller has to check index for 0 as well as the pointer.
    return found ? found : BlankRow<TutorialTable>();
}

} // namespace

void StoryTables::StroyWrapping() {
    mStoryGroupTable = GroupedBy(&StoryTable::group, SortedBy(&StoryTable::index));
}

void StoryTables::WrappingStageStartTutorial() {
    mTutorialList = GroupedBy(&TutorialTable::condition, SortedBy(&TutorialTable::conditionValue));
}

const RowList<StoryTable>* StoryTables::GetStoryGroupTable(int group) const {
    return FindIn(mStoryGroupTable, group);
}

const RowList<TutorialTable>* StoryTables::TutorialsOf(TutorialCondition condition) const {
    return FindIn(mTutorialList, static_cast<int>(condition));
}

RowRef<TutorialTable> StoryTables::GetLobbyStageConditionTutorial(int stage) const {
    return ForStage(TutorialsOf(TutorialCondition::LOBBY_STAGE_CLEAR), stage);
}

RowRef<TutorialTable> StoryTables::GetStageEndTutorial(int stageIndex) const {
    return ForStage(TutorialsOf(TutorialCondition::STAGE_END), stageIndex);
}

RowRef<TutorialTable> StoryTables::GetNewFriendTutorial(int stage) const {
    RowRef<TutorialTable> last;
    const RowList<TutorialTable>* visits = TutorialsOf(TutorialCondition::LOBBY_NEW_FRIEND);
    for (const RowRef<TutorialTable>& each : visits ? *visits : RowList<TutorialTable>()) {
        // Relies on the list being sorted by conditionValue: with rows for 3, 7 and 12, stage 8
        // ends on the row for 7.
        if (each->conditionValue <= stage) last = each;
    }
    return last;
}

RowRef<TutorialTable> StoryTables::GetLobbyTutorialEndTutorial() const {
    // Completion is read at each call, so the answer moves on as the player finishes tutorials,
    // and is null when none is left.
    return FirstOf(TutorialsOf(TutorialCondition::LOBBY_TUTORIAL_CLEAR),
                   [](const TutorialTable& row) { return !PlayerFacts::Current().IsTutorialComplete(row.index); });
}

RowRef<TutorialTable> StoryTables::GetStageStartTutorial(int stageIndex) const {
    for (const auto condition : {TutorialCondition::STAGE_START_ACTION, TutorialCondition::STAGE_START_IMAGE}) {
        RowRef<TutorialTable> tutorial = ForStage(TutorialsOf(condition), stageIndex);
        // ForStage gives a blank row when the action list lacks this stage. Without the index test
        // that row would be returned and the image list never asked.
        if (tutorial && tutorial->index != 0) return tutorial;
    }
    return nullptr;
}

const RowList<TutorialTable>* StoryTables::GetStageStartTutorials() const {
    return TutorialsOf(TutorialCondition::STAGE_START_IMAGE);
}

} // namespace game
