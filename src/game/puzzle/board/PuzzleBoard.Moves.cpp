/*
 * Lists the moves that the board offers, plays one of them and sums the board up in a number.
 * ListMoves foresees what a special would hit without setting it off, and MakeMove sends the
 * chosen move through the same Tap that a finger uses.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/specials/Combo.h"
#include "game/puzzle/board/specials/ComboDetector.h"
#include "game/puzzle/board/specials/SpecialBlock.h"

#include <bit>

namespace game {
namespace {

PuzzleMove MoveOfSpecial(Tile& tapped) {
    // The list starts with the tapped tile, then comes its partner if there is a combo, then what
    // the blast is foreseen to hit, without duplicates.
    PuzzleMove move{tapped, {tapped}};
    if (const std::unique_ptr<Combo> combo = ComboDetector::GetCombo(tapped)) {
        combo->Swapping();
        move.tiles.push_back(combo->TileB());
        AddRangeNotContains(move.tiles, combo->Foresee());
    } else if (const auto* special = dynamic_cast<SpecialBlock*>(&tapped)) {
        AddRangeNotContains(move.tiles, special->Foresee());
    }
    return move;
}

} // namespace

std::vector<PuzzleMove> PuzzleBoard::ListMoves() {
    std::vector<PuzzleMove> moves;
    mSuggest->MarkPossibleSwaps();
    const auto isInPlay = [this](Ref<Tile> tile) { return mGrid->IsInPlay(tile->GetPosition()); };
    for (const auto& [tiles, matchData] : mSuggest->GetMatchableBlockSwaps()) {
        // The tap needs a tile in play, so each group must have at least one.
        moves.push_back({*std::ranges::find_if(tiles, isInPlay), {tiles.begin(), tiles.end()}, matchData});
    }
    const Random dice = mDice; // Looking ahead must not change what happens.
    for (const SuggestMatch& group : mSuggest->GetMatchableSpecialSwaps()) {
        moves.push_back(MoveOfSpecial(*group.matchTiles.front()));
    }
    for (const Ref<Tile> special : mSuggest->PossibleSpecialBlocks()) moves.push_back(MoveOfSpecial(*special));
    mDice = dice;
    return moves;
}

bool PuzzleBoard::MakeMove(const PuzzleMove& move) {
    Tile* tile = GetAvailableTile(move.tapped);
    // The board may have changed since the move was listed, so the tile is checked again. Only the
    // tapped tile matters here, not the foreseen ones.
    return tile && CurrentlyHandleInput() && tile->IsMoveable() && mGrid->IsInPlay(tile->GetPosition()) && Tap(*tile);
}

uint64_t PuzzleBoard::Hash() const {
    uint64_t hash = 0;
    // Each value is mixed into the hash so far, so the order of layers and tiles counts as well as
    // what they hold.
    const auto mix = [&hash](uint64_t value) { hash = Random(hash ^ value).Next(); };
    for (const TileLayer layer : kAllLayers) {
        for (const Ref<Tile> tile : mGrid->GetTileLayer(layer)) {
            if (IsBlockDestroyed(tile)) continue;
            mix(tile->BlockID());
            mix(tile->GetHitCount());
            // The raw bits go in, so even the slightest shift of a block changes what is mixed.
            mix(std::bit_cast<uint64_t>(tile->GetPosition()));
        }
    }
    return hash;
}

} // namespace game
