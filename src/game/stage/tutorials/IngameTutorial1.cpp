#include "engine/core/Describe.h"
#include "engine/ui/TouchRouter.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/tutorials/BoardLesson.h"
#include "game/stage/tutorials/LessonCells.h"

namespace game {

/// The very first lesson: the player taps a pair, watches it pop, and is praised. It costs no move.
/// The praise doesn't come between a finger and the blocks: a press on one ends it, and is the board's.
class IngameTutorial1 final : public BoardLesson, public DragListener {
    COMPONENT(IngameTutorial1, BoardLesson);

private:
    void Highlight(int position) override {
        constexpr float kSecondsToWatch = 2;
        mAtBoxEnd = position == 2 ? AtBoxEnd::NextStep : AtBoxEnd::Wait;
        if (position == 0) {
            SetHighlight(LessonCells::kPair);
            mSelectedObject = TileIn(LessonCells::kPair.back());
            if (mSelectedObject) mDirectingObject->SetWorldPosition(mSelectedObject->GetPosition());
        }
        if (position == 1) RunNextInvoke(kSecondsToWatch);
    }

    void OnPress(const Touch& touch) override {
        const PuzzleBoard* board = PuzzleStageManager::Instance()->CurrentPhaseBoard();
        const bool isPraising = mAtBoxEnd == AtBoxEnd::NextStep;
        if (!isPraising || !board || !board->GetTouchDragableTile(touch.position)) return;
        RunNextStep();
        TouchRouter::Get().PassToWorld();
    }
    bool TakesDrag(const Touch& /*touch*/) const override { return false; }

    void OnClickBuble() {
        RunNextStep();
        ReturnHighlight();
        StartRoutine(PopNextFrame());
    }

    Routine PopNextFrame() {
        co_await NextFrame();
        PuzzleBoard* board = PuzzleStageManager::Instance()->CurrentPhaseBoard();
        if (!board) co_return;
        board->SetSelectedTile(mSelectedObject);
        board->HandleDetectMatches();
    }

    Link<SceneObject> mDirectingObject; ///< The hand. No other lesson takes the tap that one would point at.
    Ref<Tile> mSelectedObject;
};

DESCRIBE(IngameTutorial1) {
    FIELD(mDirectingObject);
    OPERATION(OnClickBuble);
}

} // namespace game
