#pragma once

#include "game/puzzle/board/BoardTypes.h"
#include "game/stage/screen/BoardAmongWindows.h"
#include "game/stage/tutorials/TutorialInGame.h"

#include <span>

namespace game {

/// A lesson that lifts some pieces of the real board out of the dark.
/// Cells are numbered as in LessonCells.h. Without a board nothing is lit.
class BoardLesson : public TutorialInGame {
    COMPONENT(BoardLesson, TutorialInGame);

protected:
    /// Lights what the step at this place of the list talks about.
    virtual void Highlight(int /*position*/) {}
    void PreRunNextStepAction(int position) override;
    void ReleaseStage() override;

    /// These pieces are lit, and no others.
    void SetHighlight(std::span<const int> cells);
    /// Lights all that the bomb or line in this cell would hit.
    void SetBombHighlight(int cell);
    static Tile* TileIn(int cell);
    /// Nothing is lit any more, and the blocks may rise. The board still takes no taps.
    void ReturnHighlight();

private:
    void Light(const TileList& tiles);

    Link<SceneObject> mRims; ///< Holds a golden rim behind each lit piece.

    std::optional<BoardAmongWindows> mView;
    TileList mLit;
};

} // namespace game
