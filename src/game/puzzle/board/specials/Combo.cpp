/*
 * Resolves a pair of tiles that act together: a rainbow with a colour block or a bomb, or two
 * special blocks that merge into a stronger one. `Resolve` checks that both tiles are still there
 * before `DoResolve` dereferences them. For a merge, `Swapping` must run first, because it finds
 * the block that `Foresee` and `DoResolve` use. Every path through `Resolve` ends in one explosion
 * call on the board, even with an empty list, and a new early return has to keep to that.
 */
#include "game/puzzle/board/specials/Combo.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/specials/RainbowBomb.h"
#include "game/puzzle/board/specials/SpecialBomb.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/Match.h"

namespace game {
namespace {

/// For the effect in which the rainbow swallows its partner.
constexpr float kSwallowSeconds = 0.35f;
constexpr float kGreatestBombDelay = 0.4f;

// The rainbow is told its partner before that is destroyed. Only the rainbow goes into the
// explosion.
void FeedRainbow(PuzzleBoard& board, RainbowBomb& rainbow, Tile& partner, float delay) {
    rainbow.SetHighlight(true);
    rainbow.SetMatchBlock(&partner);
    board.DestroyTile(partner, Scoring::Scored);
    board.ExplodeGeneratedTiles({rainbow}, delay);
}

} // namespace

Combo::Combo(Tile& tapped, Tile& partner) : mTileA(tapped), mTileB(partner) {}

TileList Combo::Foresee() const {
    TileList tiles;
    for (const Ref<Tile> tile : {mTileA, mTileB}) {
        if (const auto* special = dynamic_cast<SpecialBlock*>(tile.Get()))
            AddRangeNotContains(tiles, special->Foresee());
    }
    return tiles;
}

void Combo::Resolve(PuzzleBoard& board) {
    for (const Ref<Tile> tile : {mTileA, mTileB}) {
        if (tile) tile->SetHighlight(false);
    }
    // If either tile has gone in the meantime, there is no combo and what is left explodes by
    // itself.
    if (GetAvailableTile(mTileA) && GetAvailableTile(mTileB)) DoResolve(board);
    else board.ExplodeGeneratedTiles({mTileA, mTileB});
}

bool RainbowBombWithColorCombo::IsMatching(Tile& a, Tile& b) {
    return EitherAs<RainbowBomb>(a, b) && EitherAs<ColorBlock>(a, b);
}

void RainbowBombWithColorCombo::DoResolve(PuzzleBoard& board) {
    ColorBlock& block = *EitherAs<ColorBlock>(*mTileA, *mTileB);
    // A block without a colour gives the rainbow nothing to look for, so both tiles stay.
    if (block.GetColor() == BlockColor::None) board.ExplodeGeneratedTiles({});
    else FeedRainbow(board, *EitherAs<RainbowBomb>(*mTileA, *mTileB), block, 0);
}

bool RainbowBombWithSpecialBombCombo::IsMatching(Tile& a, Tile& b) {
    const RainbowBomb* rainbow = EitherAs<RainbowBomb>(a, b);
    return rainbow && EitherAs<SpecialBomb>(a, b) && rainbow->IsExistSpawpingBlocks();
}

void RainbowBombWithSpecialBombCombo::DoResolve(PuzzleBoard& board) {
    FeedRainbow(board, *EitherAs<RainbowBomb>(*mTileA, *mTileB), *EitherAs<SpecialBomb>(*mTileA, *mTileB),
                kSwallowSeconds);
}

bool SpecialBombCrossMatchCombo::IsMatching(Tile& a, Tile& b) {
    return dynamic_cast<SpecialBlock*>(&a) && dynamic_cast<SpecialBlock*>(&b) && a.IsMatchable() && b.IsMatchable();
}

void SpecialBombCrossMatchCombo::Swapping() {
    const GameTableManager& tables = *GameTableManager::Instance();
    const RowList<BlockMatchData>* rows = tables.GetBlockMatchDatas(BlockMatchType::Swap);
    if (!rows) return;
    Match pair{.matchType = BlockMatchType::Swap, .tileIndies = {mTileA->BlockID(), mTileB->BlockID()}};
    // The rows are tried in table order, and the first that yields a block for this pair wins.
    for (const RowRef<BlockMatchData>& row : *rows) {
        pair.matchIndex = row->index;
        if (const RowRef<BlockData> block = tables.GetMatchBlockData(pair)) {
            mMatchBlock = block->index;
            return;
        }
    }
}

TileList SpecialBombCrossMatchCombo::Foresee() const {
    const RowRef<BlockData> merged = BlockTables::GetBlockData(mMatchBlock);
    // Measured from the first tile, since the merged block will appear there.
    return merged ? SpecialBomb::TilesInRange(mTileA->Board(), mTileA->GetPosition(), *merged) : Combo::Foresee();
}

void SpecialBombCrossMatchCombo::DoResolve(PuzzleBoard& board) {
    // No row matched, so the two go off separately.
    if (mMatchBlock < 1) return board.ExplodeGeneratedTiles({mTileA, mTileB});

    // Read before the tile is destroyed.
    const Vec2 place = mTileA->GetPosition();
    board.DestroyTile(mTileA, Scoring::Scored);
    board.DestroyTile(mTileB, Scoring::Scored);
    Tile* merged = board.Grid().CreateTileFromIndex(place, mMatchBlock, 0, Fx::Shown);
    // A merged block that doesn't explode on creation stays on the board as a piece.
    if (!merged || !merged->IsGenExplode()) return board.ExplodeGeneratedTiles({});

    merged->AddFlag(TileFlags::Exploding);
    const bool isGreatest = merged->GetBlockSubType() == BlockSubType::LargeBomb;
    if (isGreatest) board.ExplodeGeneratedRainbowCombo({merged}, kGreatestBombDelay);
    else board.ExplodeGeneratedTiles({merged});
}

} // namespace game
