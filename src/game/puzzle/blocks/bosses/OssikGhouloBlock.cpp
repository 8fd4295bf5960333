/*
 * Walks a boss one way down its column and ends the stage at the goal's row. A line borrowed from
 * the tile pools marks that row from the loading of the layer on, and both `DoDestroy` and
 * `DoReset` give it back. Each step ends in `OnMoveCompleted`, which does nothing until the goal
 * is reached.
 */
#include "game/puzzle/blocks/bosses/OssikGhouloBlock.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"

namespace game {
namespace {

constexpr int kLineReachedSound = 10320;
constexpr float kLeapSeconds = 0.5f;

} // namespace

DESCRIBE(OssikGhouloBlock) {}

// Its way ends below the board, so that it never turns round.
Patrol OssikGhouloBlock::MakePatrol() const {
    return {GetCell(), {GetCell().x, Board().CurrentLevel().height}};
}

bool OssikGhouloBlock::IsApproveConcrete(Cell cell) const {
    // Going from y 2 to a goal at y 7, it refuses 2 to 7 in its own column and nothing else. A
    // firm piece there would hold it up, as `MoveToNextTile` never steps into one.
    return cell.x != GetCell().x || cell.y < GetCell().y || cell.y > GoalPoint().y;
}

void OssikGhouloBlock::OnLayerWasLoaded() {
    PlayAnimation(BlockAnimType::Spawn, BlockAnchor::Top);
    PuzzleTileGrid& grid = Board().Grid();
    mGoalIconObject = grid.GetTilePools().GetPoolOrAddObject(GetIconResName());
    if (!mGoalIconObject) return;

    mGoalIconObject->SetWorldPosition({grid.Object().WorldPosition().x, grid.GetTilePos(GoalPoint()).y});
    // Its picture is that of one cell, and repeats.
    SpriteRenderer& line = *mGoalIconObject->FindBelow<SpriteRenderer>(Inactive::Include);
    line.SetSize({});
    line.SetSize({line.Size().x * static_cast<float>(Board().CurrentLevel().width), line.Size().y});
}

void OssikGhouloBlock::DoDestroy(Exit exit, Scoring scoring) {
    PuzzlePoolExtension::ReturnOrDestroy(mGoalIconObject);
    PatrolBossBlock::DoDestroy(exit, scoring);
}

void OssikGhouloBlock::DoReset() {
    PuzzlePoolExtension::ReturnOrDestroy(mGoalIconObject);
    PatrolBossBlock::DoReset();
}

Routine OssikGhouloBlock::OnMoveCompleted() {
    if (!IsCheckGoal() || Board().IsStageEnd()) co_return;
    SoundManager::PlaySound(kLineReachedSound);
    SetHighlight(true);
    PlayGoalState();
    // `PlayGoalState` only starts the leap, so the loss is reported without waiting for its end.
    LoseStage();
}

void OssikGhouloBlock::PlayGoalState() {
    const IPuzzleScreen* screen = Board().CurrentPuzzleScreen();
    // Without a screen there is nowhere to leap to, and the caller still loses the stage.
    if (!screen) return;
    PlayMoveState(true);
    SetEnableCollider(false);
    ResetMoveSequence()
        .Append(DOMove(screen->GetCharacterWorldPosition(), kLeapSeconds).With(Ease::SineInOut))
        .Call([this] {
            PlayMoveState(false);
            PlayCompletedState();
        });
}

} // namespace game
