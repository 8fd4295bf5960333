/*
 * Picks the piece that a tapped one joins and wraps the pair in the first kind of combination that
 * accepts it. The mix table narrows the neighbours down, and a draw with the board's dice settles
 * ties, so two calls for the same piece may choose different partners.
 */
#include "game/puzzle/board/specials/ComboDetector.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/specials/Combo.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/tables/lookups/BlockTables.h"

namespace game::ComboDetector {
namespace {

template <class Kind, class... Others> std::unique_ptr<Combo> FirstThatMatches(Tile& a, Tile& b) {
    if (Kind::IsMatching(a, b)) return std::make_unique<Kind>(a, b);
    if constexpr (sizeof...(Others) > 0) return FirstThatMatches<Others...>(a, b);
    return nullptr;
}

} // namespace

TileList BestPartners(const Tile& tapped) {
    TileList partners;
    int best = 1;
    for (const Ref<Tile> other : NeighborColorCollector::Collect(tapped)) {
        if (other == &tapped || !other->IsMatchCheck()) continue;
        const RowRef<BlockMixhintData> mix = BlockTables::GetMixhintData(tapped.BaseID(), other->BaseID());
        // As `best` starts at 1, a hint with a lower priority never counts. Priorities 1, 3, 2, 3
        // leave the two neighbours with 3: the first 3 clears the list, and the 2 is skipped.
        if (!mix || mix->priority < best) continue;
        if (std::exchange(best, mix->priority) < mix->priority) partners.clear();
        partners.push_back(other);
    }
    return partners;
}

Tile* DetectComboMatch(Tile& tapped) {
    return GetRandomItem(BestPartners(tapped), tapped.Board().Dice()).Get();
}

std::unique_ptr<Combo> GetCombo(Tile& tapped) {
    Tile* partner = DetectComboMatch(tapped);
    if (!partner) return nullptr;
    return FirstThatMatches<RainbowBombWithColorCombo, RainbowBombWithSpecialBombCombo, SpecialBombCrossMatchCombo>(
        tapped, *partner);
}

} // namespace game::ComboDetector
