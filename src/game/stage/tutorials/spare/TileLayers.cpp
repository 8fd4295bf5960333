/*
 * Sorts the centre pieces of a board onto two object layers, moving all of them first and then the
 * chosen ones back.
 */
#include "game/stage/tutorials/spare/TileLayers.h"

#include "engine/scene/SceneObject.h"
#include "game/frame/Layers.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace game {

void ChangeInputLayer(const PuzzleBoard& board, std::span<const int> cells) {
    // Pieces singled out by an earlier call lose their place here, so calls don't add up.
    ChangeAllTileLayer(board, OnLayer::Lessons);
    for (const int cell : cells) {
        if (const Tile* tile = board.Grid().FindLyingIn(TileLayer::Center, board.Grid().CellOf(cell)))
            tile->Object().SetLayer(kPuzzleBlockLayer);
    }
}

void ChangeAllTileLayer(const PuzzleBoard& board, OnLayer layer) {
    for (const Ref<Tile> tile : board.Grid().CenterLayer()) {
        if (tile) tile->Object().SetLayer(layer == OnLayer::Lessons ? kTutorialBlockLayer : kPuzzleBlockLayer);
    }
}

} // namespace game
