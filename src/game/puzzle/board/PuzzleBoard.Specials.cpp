// Where special blocks meet the turn. So far a piece that goes off at a tap does so alone: nothing combines, and a
// long press shows nothing.

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

bool PuzzleBoard::StartCombo(Tile& /*tapped*/) {
    return false;
}

void PuzzleBoard::ShowExplodeRange(Ref<Tile> /*pressed*/) {}

Routine PuzzleBoard::HandleSelected(Ref<Tile> tile) {
    const ConditionHold exploding = mConditions.Hold(PBCondiType::TileExploed);
    BeginTurn();
    PerformMove();
    SetTileHoldSimulate(true);
    co_await ExplodeGeneratedTilesAsync({tile});
    SetTileHoldSimulate(false);
    StartRoutine(ApplyGravityAsync(Mover::Player, 0));
}

Routine PuzzleBoard::ExplodeGeneratedTilesAsync(TileList tiles) {
    for (const Ref<Tile> tile : tiles) co_await ExplodeTileRoutine(Cause::Blast, tile, {});
}

} // namespace game
