#pragma once

#include "game/puzzle/board/level/Cell.h"

#include <array>
#include <cstdint>
#include <span>
#include <string>

namespace game {

/// The two floors, and the rims that an empty cell has against the floor around it. Types that differ only by quarter
/// turns follow each other. The letters are the sides of the atlas, whose top (T) faces the row below.
// clang-format off
enum class TileType : uint8_t {
    NORMAL_1, NORMAL_2,
    WALL_1_L, WALL_1_T, WALL_1_R, WALL_1_B,
    WALL_2_H, WALL_2_V,
    NORMAL_CORNER_WALL_LB, NORMAL_CORNER_WALL_LT, NORMAL_CORNER_WALL_RT, NORMAL_CORNER_WALL_RB,
    CIRCLE_CORNER_WALL_LB, CIRCLE_CORNER_WALL_LT, CIRCLE_CORNER_WALL_RT, CIRCLE_CORNER_WALL_RB,
    CIRCLE_CROSSING_WALL_1_1_L, CIRCLE_CROSSING_WALL_1_1_T, CIRCLE_CROSSING_WALL_1_1_R, CIRCLE_CROSSING_WALL_1_1_B,
    CIRCLE_CROSSING_WALL_1_2_L, CIRCLE_CROSSING_WALL_1_2_T, CIRCLE_CROSSING_WALL_1_2_R, CIRCLE_CROSSING_WALL_1_2_B,
    CIRCLE_CROSSING_WALL_2_L, CIRCLE_CROSSING_WALL_2_T, CIRCLE_CROSSING_WALL_2_R, CIRCLE_CROSSING_WALL_2_B,
    CIRCLE_CROSSING_1_LB, CIRCLE_CROSSING_1_LT, CIRCLE_CROSSING_1_RT, CIRCLE_CROSSING_1_RB,
    CIRCLE_CROSSING_2_1_L, CIRCLE_CROSSING_2_1_T, CIRCLE_CROSSING_2_1_R, CIRCLE_CROSSING_2_1_B,
    CIRCLE_CROSSING_2_2_LB, CIRCLE_CROSSING_2_2_LT,
    CIRCLE_CROSSING_3_LB, CIRCLE_CROSSING_3_LT, CIRCLE_CROSSING_3_RT, CIRCLE_CROSSING_3_RB,
    CIRCLE_CROSSING_4,
    END_L, END_T, END_R, END_B,
    DOT,
};
// clang-format on
constexpr size_t kTileTypeCount = static_cast<size_t>(TileType::DOT) + 1;

/// A tile of an atlas: its row from the top in bits 0 to 2, its column in bits 3 to 5, quarter turns in bits 6 and 7.
using TileByte = uint8_t;

namespace TileUtil {

/// The steps to a cell's neighbours, y upwards, in the order of a mask's bits from the highest down.
constexpr std::array<Cell, 8> kNeighbours{{{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}}};

/// The rim for a mask of solid neighbours. A corner beside a solid side makes no difference.
TileType GetType(uint8_t mask);

TileByte GetTile(int column, int row, int quarterTurns);
constexpr int RowOf(TileByte tile) {
    return tile & 7;
}
constexpr int ColumnOf(TileByte tile) {
    return tile >> 3 & 7;
}
constexpr int QuarterTurnsOf(TileByte tile) {
    return tile >> 6;
}

// These two fill a table of tiles by type, from the type `first` on.

/// The types share one cell of the atlas, each turned once more.
void SetupTilesSimple(std::span<TileByte> tiles, int column, int row, int rotations, TileType first);
/// Each type has a cell of its own, counted row by row from `index`. Answers the number of the next cell.
int SetupTilesComplex(std::span<TileByte> tiles, int stride, int index, int count, TileType first);

/// Prints a table of bytes as source text, sixteen to a line.
std::string ToVariable(std::span<const uint8_t> bytes, std::string_view name);

} // namespace TileUtil
} // namespace game
