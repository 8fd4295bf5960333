/*
 * Switches the highlight of tiles through the stages of aiming and using a booster. Input mode
 * lifts the possible targets, range mode replaces them with the tiles that would be hit, and
 * action mode only stops or restarts the hints. The highlight itself is kept by the tiles, so
 * ending a mode means going over all layers.
 */
#include "game/puzzle/board/view/BoosterHighlight.h"

#include "game/frame/UIEvent.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/SkillCastingInput.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/view/StageEvents.h"

namespace game {

void SetBoosterHighlightAllTile(const PuzzleBoard& board, bool isHighlight) {
    for (const TileLayer layer : kAllLayers) {
        for (const Ref<Tile> tile : board.Grid().GetTileLayer(layer)) {
            if (GetAvailableTile(tile)) tile->SetBoosterHighlight(isHighlight);
        }
    }
}

void BoosterHighlightTiles(bool isHighlight, Ref<Tile> tile) {
    if (GetAvailableTile(tile) && tile->LayerType() != TileLayer::Lowest) tile->SetBoosterHighlight(isHighlight);
}

void OnBoosterInputMode(PuzzleBoard& board, const SkillCastingInput* booster) {
    // Ending the mode drops the highlights but leaves the hints stopped; `OnBoosterActionMode`
    // starts them again.
    if (!booster) return SetBoosterHighlightAllTile(board, false);
    for (const Ref<Tile> tile : board.Grid().GetTopLayerTiles(board.GetCurrentPhaseNum())) {
        if (!booster->InputAvaliave(*tile)) continue;
        BoosterHighlightTiles(true, tile);
        // Such a tile lifts the one in the center layer of its cell along with it.
        if (tile->SharesHighlight())
            BoosterHighlightTiles(true, board.Grid().FindLyingIn(TileLayer::Center, tile->GetCell()));
    }
    board.Suggest().StopSuggestedMatch();
    UIEvent::SendExpression(ExpressionAni::IDLE);
}

void OnBoosterShowRangeMode(const PuzzleBoard& board, const TileList& explosionList) {
    // Clears the previous range first, since lifting only ever adds tiles.
    SetBoosterHighlightAllTile(board, false);
    for (const Ref<Tile> tile : explosionList) BoosterHighlightTiles(true, tile);
}

void OnBoosterActionMode(PuzzleBoard& board, bool enable) {
    if (enable) board.Suggest().StopSuggestedMatch();
    else board.Suggest().StartSuggestedMatch();
}

} // namespace game
