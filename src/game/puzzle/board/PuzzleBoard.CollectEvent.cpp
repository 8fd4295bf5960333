/*
 * Puts the marks of a collect event on random blocks of the board and takes them off again. The
 * event's id, which the board keeps, ties the steps together: enabling fetches it from the world,
 * placing reads the event's row by it, and disabling sets it back to 0. Without a valid id or a
 * row, no block is marked.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EventRows.h"

namespace game {

void PuzzleBoard::EnableCollectEvent() {
    mCollectEventId = mWorld->GetOpenCollectEvent();
    PlaceCollectEventMarks();
}

void PuzzleBoard::PlaceCollectEventMarks() {
    const auto event = TableStore::GetNullableData<EventBlockCollectTable>(mCollectEventId);
    if (!IsValidCollectEvent() || !event) return;
    std::vector<ColorBlock*> candidates;
    for (const Ref<Tile> tile : mGrid->CenterLayer()) {
        ColorBlock* block = AsColorBlock(GetAvailableTile(tile));
        if (block && Contains(event->blockColors, block->GetBlockSubType())) candidates.push_back(block);
    }
    ShuffleRandom(candidates, mDice);
    // After the shuffle, the front of the list is a random choice. A count of 5 with 3 candidates
    // marks all 3, and a negative one marks none.
    candidates.resize(std::clamp<ptrdiff_t>(event->placementCount, 0, std::ssize(candidates)));
    for (ColorBlock* block : candidates) block->OnEnableCollectEvent(mCollectEventId, event->eventSprite);
}

void PuzzleBoard::DisableCollectEvent() {
    for (const Ref<Tile> tile : CollectEventBlocks(*this)) AsColorBlock(tile.Get())->OnDisableCollectEvent();
    mCollectEventId = 0;
}

} // namespace game
