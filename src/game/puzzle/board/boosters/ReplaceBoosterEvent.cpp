/*
 * Reads the gift for a level from the event table, draws colour blocks at random and settles what
 * each becomes. The booster is called once for each tile and gathers the targets over those calls,
 * so it must be replaced by a fresh one before a new choice.
 */
#include "game/puzzle/board/boosters/ReplaceBoosterEvent.h"

#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EventRows.h"

namespace game {
namespace {

constexpr int kStartBoosterTableIndex = 1000;

TileList GetReplaceRandom(PuzzleBoard& board, int count) {
    return PickAny(board, CollectTopLayerTilesByColor(board, board.CurrentLevel().availableColors, ColorCheck::OfLevel),
                   count);
}

} // namespace

const TileList& ReplaceBoosterEvent::StartBoosterEvent(PuzzleBoard& board, int level) {
    mReplaceBooster = {};
    // Level 3 reads row 1003.
    if (const auto row = TableStore::GetNullableData<EventBoosterTable>(kStartBoosterTableIndex + level)) {
        mReplaceFxIndex = row->replaceFx;
        const TileList tiles = GetReplaceRandom(board, row->bombCount);
        // As many bombs as tiles means one each, in order. With three tiles but two bombs listed,
        // each tile draws from both.
        const bool hasOneForEach = std::ssize(row->bomb) == row->bombCount;
        for (size_t i = 0; i < tiles.size(); ++i) {
            const std::vector<int> choices = hasOneForEach ? std::vector{row->bomb[i]} : row->bomb;
            const ReplaceData data{.replaceTypeArray = {BlockType::Normal}, .actionId = choices, .tiles = {tiles[i]}};
            mReplaceBooster.SetResolveData(board, data, 0);
        }
    }
    return mReplaceBooster.Targets();
}

} // namespace game
