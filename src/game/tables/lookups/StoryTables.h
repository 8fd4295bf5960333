#pragma once

#include "game/tables/RowRef.h"

#include <map>

namespace game {

struct StoryTable;
struct TutorialTable;
enum class TutorialCondition;

class StoryTables {
public:
    /// The lines of a story, in their order.
    const RowList<StoryTable>* GetStoryGroupTable(int group) const;
    const std::map<int, RowList<StoryTable>>& GetStoryGroupTable() const { return mStoryGroupTable; }

    // Null only when no tutorial at all has the condition; a blank row, with index 0, when none is for this stage.
    RowRef<TutorialTable> GetLobbyStageConditionTutorial(int stage) const;
    RowRef<TutorialTable> GetStageEndTutorial(int stageIndex) const;

    /// The visit to whoever has come last, up to this stage. Null before the first.
    RowRef<TutorialTable> GetNewFriendTutorial(int stage) const;
    /// The first of the tutorials that follow on others which the player hasn't completed.
    RowRef<TutorialTable> GetLobbyTutorialEndTutorial() const;
    /// One that is played wins over one that shows pictures.
    RowRef<TutorialTable> GetStageStartTutorial(int stageIndex) const;
    /// Those that show pictures, by stage.
    const RowList<TutorialTable>* GetStageStartTutorials() const;

protected:
    void StroyWrapping();
    void WrappingStageStartTutorial();

private:
    const RowList<TutorialTable>* TutorialsOf(TutorialCondition condition) const;

    std::map<int, RowList<StoryTable>> mStoryGroupTable;
    std::map<int, RowList<TutorialTable>> mTutorialList; ///< By condition.
};

} // namespace game
