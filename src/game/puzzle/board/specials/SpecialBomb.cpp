/*
 * Lists the tiles in a bomb's range and locks them, together with the bomb, before a short fuse.
 * `TilesInRange` needs only a board, a place and a row, so a range can be asked for without a live
 * bomb.
 */
#include "game/puzzle/board/specials/SpecialBomb.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"

namespace game {
namespace {

constexpr float kFuseSeconds = 0.15f;

} // namespace

DESCRIBE(SpecialBomb) {
    FIELD(mPreviewFx);
}

TileList SpecialBomb::TilesInRange(const PuzzleBoard& board, Vec2 position, const BlockData& bomb) {
    TileList tiles = OverlapBlockCollector::Collect(board, position, bomb.explodeRange);
    std::erase_if(tiles, [](Ref<Tile> tile) {
        return !tile->HasFlag(TileFlags::Destructable) || !tile->IsGeneralExplode() || !tile->IsInCurrentPhase();
    });
    return tiles;
}

void SpecialBomb::AddBlast(TileList& reached) {
    reached.emplace_back(*this);
    AddRangeNotContains(reached, Foresee());
}

Routine SpecialBomb::Explode(Cause cause, TileList* reached) {
    PlayExplosionReady();
    Lock(Explode(cause), *reached);
    const PuzzleBoard& board = Board();
    // Awards use the board's own delay, to which no pace is applied here. Otherwise a pace of 0.5
    // makes the fuse 0.075 s.
    co_await Seconds(board.CurrentlyAwarding() ? board.AwardedExplodeDelayTime() : kFuseSeconds * board.ChainPace());
    PlayExplosionDelay();
}

} // namespace game
