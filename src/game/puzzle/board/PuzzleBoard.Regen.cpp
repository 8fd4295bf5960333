/*
 * Gives the colour blocks of a stuck board new colours in place. OnStartRegenLevel starts a
 * routine that waits for gravity, holds the Rearranging condition and asks IsNeedRegenLevel; only
 * on a yes does it call RecolorBlocks, play the spawn animation and place the event marks again.
 * The completion runs whether or not the board was recoloured.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/assets/SoundManager.h"
#include "game/frame/DLogger.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/PuzzleYieldInstruction.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/match/Recoloring.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/ColorBlock.h"

namespace game {

bool PuzzleBoard::IsNeedRegenLevel() {
    mSuggest->MarkPossibleSwaps();
    return !mSuggest->IsPossibleRandomMatch() && mGrid->IsExistMatchCheckBlock();
}

void PuzzleBoard::OnStartRegenLevel(std::function<void()> completion) {
    // A second request replaces the one that is running, whose completion is then not called.
    OnStopRegenLevel();
    mRegenRoutine = StartRoutine(RegenLevelRoutine(std::move(completion)));
}

void PuzzleBoard::OnEndRegenLevel() {
    if (!HandleDetectMatches()) mSuggest->StartSuggestedMatch();
}

Routine PuzzleBoard::RegenLevelRoutine(std::function<void()> completion) {
    co_await PuzzleYieldInstruction::WaitWhileApplyGravitySync(this);
    ConditionHold rearranging = mConditions.HoldARC(PBCondiType::Rearranging);
    if (IsNeedRegenLevel()) {
        // Asked before the recolouring, because RecolorBlocks disables the collect event on blocks
        // that it would otherwise leave alone.
        const bool hadMarks = !CollectEventBlocks(*this).empty();
        RecolorBlocks();
        SoundManager::PlaySound(kShuffleSound);
        co_await PlaySpawnAnimRoutine(0);
        if (hadMarks) PlaceCollectEventMarks();
    } else {
        DLogger::Log("WaitWhileLevelRegen() : 레벨 리젠 요청이 있었지만 불필요 하여 스킵되었습니다!");
    }
    rearranging.Release();
    // Cleared before the completion runs, so that IsLevelRegening is false by then and a new
    // request doesn't stop the routine that is making it.
    mRegenRoutine = {};
    if (completion) completion();
}

void PuzzleBoard::RecolorBlocks() {
    std::vector<ColorBlock*> tiles;
    std::vector<StuckBlock> blocks;
    for (const Ref<Tile> entry : mGrid->CenterLayer()) {
        ColorBlock* tile = AsColorBlock(GetAvailableTile(entry));
        if (!tile || !tile->IsMatchCheck() || !tile->IsMoveable()) continue;
        const Vec2 position = tile->GetPosition();
        tiles.push_back(tile);
        // Place counts in cells from cell (0, 0), with y turned downwards: a tile two cells to the
        // right and one below gets (2, 1). Entry i of blocks, and later of colors, belongs to
        // tiles[i].
        blocks.push_back({.place = (position - mGrid->GetTilePos({0, 0})) * Vec2{1, -1} / kCellSize,
                          .color = tile->GetColor(),
                          .isReplaceable = !tile->IsGroupTile() && IsAvailableColor(*this, tile),
                          .isInPlay = mGrid->IsInPlay(position)});
    }
    const std::vector<BlockColor> colors = Recolor(blocks, mLevel->availableColors, IsPoppableSize, mDice);
    for (size_t i = 0; i < tiles.size(); ++i) {
        if (colors[i] != blocks[i].color) mGrid->ReplaceColor(*tiles[i], colors[i]);
        else if (blocks[i].isReplaceable) tiles[i]->OnDisableCollectEvent();
    }
}

} // namespace game
