/*
 * Freezes and frees the block in the centre layer of its own cell, through SetFreezeCenterBlock in
 * both directions. Create only registers for the layer event, and the freezing follows when that
 * arrives.
 */
#include "game/puzzle/blocks/obstacles/FreezeBlock.h"

#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"

namespace game {

DESCRIBE(FreezeBlock) {}

void FreezeBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    ObstacleBlock::Create(board, birth);
    board.Events().Add<LevelLayerLoadedEvent, &FreezeBlock::OnLayerWasLoaded>(*this);
}

void FreezeBlock::SetFreezeCenterBlock(Frozen frozen) {
    Tile* block = Board().Grid().FindLyingIn(TileLayer::Center, GetCell());
    if (!block || block->TileData().moveCheck != 1) return;
    // A floating block may have drifted, so it is put back on its cell before it is fixed there.
    if (frozen == Frozen::Yes) block->SetPosition(Board().Grid().GetTilePos(GetCell()), Coord::Update);
    block->SetFreezen(frozen == Frozen::Yes);
}

void FreezeBlock::DoDestroy(Exit exit, Scoring scoring) {
    // Without this the block would stay frozen after the ice has gone.
    SetFreezeCenterBlock(Frozen::No);
    ObstacleBlock::DoDestroy(exit, scoring);
}

void FreezeBlock::OnEndPhase(int phaseNum) {
    if (!IsMoveable() && Board().CurrentLevel().GetPhaseStepID(GetCoord()) == phaseNum)
        SetFreezeCenterBlock(Frozen::No);
    ObstacleBlock::OnEndPhase(phaseNum);
}

} // namespace game
