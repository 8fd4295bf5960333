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
    if (const auto row = TableStore::GetNullableData<EventBoosterTable>(kStartBoosterTableIndex + level)) {
        mReplaceFxIndex = row->replaceFx;
        const ReplaceData data{.replaceTypeArray = {BlockType::Normal},
                               .actionId = row->bomb,
                               .tiles = GetReplaceRandom(board, row->bombCount)};
        mReplaceBooster.SetResolveData(board, data, 0);
    }
    return mReplaceBooster.Targets();
}

} // namespace game
