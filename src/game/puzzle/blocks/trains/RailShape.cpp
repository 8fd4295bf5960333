/*
 * Works out the picture of one rail cell from the sides on which its neighbours in the rail list
 * lie, whichever way the train runs.
 */
#include "game/puzzle/blocks/trains/RailShape.h"

#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

RailShape ShapeOfRail(const Level& level, int group, Cell cell) {
    const std::vector<int>* rail = level.GetRailGroup(group);
    if (!rail) return {};
    const auto own = std::ranges::find(*rail, level.GetCoord(cell.x, cell.y));
    if (own == rail->end()) return {};

    const auto sideOf = [&](int other) { return static_cast<int>(GetDirection(cell, *level.GetCoordToXY(other))); };
    const int behind = own == rail->begin() ? 0 : sideOf(*std::prev(own));
    const int ahead = std::next(own) == rail->end() ? 0 : sideOf(*std::next(own));
    // Sides are bit flags: a neighbour on the left and one below combine to BottomLeft, the
    // unturned bend.
    switch (static_cast<BlockAnchor>(behind | ahead)) {
    case BlockAnchor::BottomLeft: return {.isBend = true};
    case BlockAnchor::BottomRight: return {.isBend = true, .degrees = 90};
    case BlockAnchor::TopRight: return {.isBend = true, .degrees = 180};
    case BlockAnchor::TopLeft: return {.isBend = true, .degrees = 270};
    // An end of the rail has a single side and so is straight. The comparison needs both sideways
    // flags together to stay below Top.
    default: return {.degrees = (behind | ahead) >= static_cast<int>(BlockAnchor::Top) ? 90.0f : 0.0f};
    }
}

} // namespace game
