/*
 * Draws a random colour block in play and a neighbour of it, turns both into special blocks of a
 * pair that has combined least often so far, and taps the first. The count of a pair grows only if
 * the checks around the tap speak for that combination, so the rarest count tells how well all
 * pairs are covered.
 */
#include "support/PairLayer.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/specials/ComboDetector.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "script/Player.h"
#include "support/Specials.h"

namespace game {
namespace {

constexpr std::array kKinds{kRow, kColumn, kBomb, kMissile, kRainbow};

Ref<Tile> DrawFreeBlock(TileList tiles, Random& whim) {
    std::erase_if(tiles, [](Ref<Tile> tile) {
        return !AsColorBlock(tile.Get()) || !tile->IsMoveable() || !tile->Board().Grid().IsInPlay(tile->GetPosition());
    });
    return GetRandomItem(tiles, whim);
}

} // namespace

PairLayer::PairLayer() {
    for (const int a : kKinds) {
        // Both orders share one entry, so five different kinds make 15 pairs. Each starts at zero,
        // or the minimum would overlook those not yet laid.
        for (const int b : kKinds) mTimes[std::minmax(a, b)] = 0;
    }
}

bool PairLayer::LayAndTap(PuzzleBoard& board, Random& whim) {
    const Ref<Tile> first = DrawFreeBlock(board.Grid().GetAvailableCenterTiles(), whim);
    TileList neighbours = first ? NeighborColorCollector::Collect(*first) : TileList();
    std::erase(neighbours, first);
    const Ref<Tile> second = DrawFreeBlock(neighbours, whim);
    if (!second) return false;

    // Among the rarest so far, in either order.
    std::vector<std::pair<int, int>> due;
    for (const auto& [pair, times] : mTimes) {
        // Two different kinds go in once in each order, and a pair of one kind goes in twice, so
        // that the draw favours neither.
        if (times == TimesOfTheRarest()) due.insert(due.end(), {pair, {pair.second, pair.first}});
    }
    const auto [a, b] = GetRandomItem(due, whim);
    Tile& tapped = TurnInto(*first, a);
    const TileList partner{TurnInto(*second, b)};
    // Both facts are read before the tap, which changes the board. Another special block nearby
    // could be as good a partner, and then the tap would prove nothing about this pair.
    const bool hasNoRival = ComboDetector::BestPartners(tapped) == partner;
    const bool wasIdle = board.CurrentlyHandleInput();

    player::Tap(PuzzleCamera::Instance()->WorldToScreen(tapped.GetPosition()));
    if (hasNoRival && wasIdle && board.HasPBCondition(PBCondiType::TileSwapping)) ++mTimes[std::minmax(a, b)];
    return true;
}

int PairLayer::TimesOfTheRarest() const {
    return std::ranges::min(mTimes | std::views::values);
}

} // namespace game
