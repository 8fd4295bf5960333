/*
 * Maps a cell's solid neighbours to a rim type, and packs atlas positions into bytes. `GetType`
 * reduces a neighbour mask to the form that `kMasks` holds and searches for it there. The two
 * setup functions fill tables indexed by `TileType`, using `GetTile` for the bytes.
 */
#include "game/puzzle/board/spare/background/TileUtil.h"

#include <fmt/format.h>

#include <algorithm>

namespace game::TileUtil {
namespace {

/// For each type, the neighbours that it has a rim against.
constexpr std::array<uint8_t, kTileTypeCount> kMasks{
    0,   0,             // NORMAL
    16,  64,  8,   2,   // WALL_1
    66,  24,            // WALL_2
    18,  80,  72,  10,  // NORMAL_CORNER_WALL
    50,  81,  76,  138, // CIRCLE_CORNER_WALL
    48,  65,  12,  130, // CIRCLE_CROSSING_WALL_1_1
    17,  68,  136, 34,  // CIRCLE_CROSSING_WALL_1_2
    49,  69,  140, 162, // CIRCLE_CROSSING_WALL_2
    4,   128, 32,  1,   // CIRCLE_CROSSING_1
    132, 160, 33,  5,   // CIRCLE_CROSSING_2_1
    36,  129,           // CIRCLE_CROSSING_2_2
    133, 164, 161, 37,  // CIRCLE_CROSSING_3
    165,                // CIRCLE_CROSSING_4
    74,  26,  82,  88,  // END
    90,                 // DOT
};

uint8_t BitOf(Cell step) {
    // The step (-1, 0) has index 3 in `kNeighbours`, so its bit is 0x80 >> 3 = 16.
    return 0x80 >> (std::ranges::find(kNeighbours, step) - kNeighbours.begin());
}

} // namespace

TileType GetType(uint8_t mask) {
    for (const Cell corner : {Cell{-1, -1}, {1, -1}, {-1, 1}, {1, 1}}) {
        // Drops a corner when a side next to it is solid: 144, the left side and the lower left
        // corner, becomes 16. Without this the search would miss, as `kMasks` lists only reduced
        // masks.
        if (mask & (BitOf({corner.x, 0}) | BitOf({0, corner.y}))) mask &= ~BitOf(corner);
    }
    // The place in `kMasks` is the type's number, so the table must keep the order of `TileType`.
    return static_cast<TileType>(std::ranges::find(kMasks, mask) - kMasks.begin());
}

TileByte GetTile(int column, int row, int quarterTurns) {
    // Column 2, row 1 and 3 turns give 1 + 16 + 192 = 209. Columns and rows above 7 wrap round, as
    // each has three bits.
    return static_cast<TileByte>((row & 7) | (column & 7) << 3 | quarterTurns << 6);
}

void SetupTilesSimple(std::span<TileByte> tiles, int column, int row, int rotations, TileType first) {
    for (int turns = 0; turns < rotations; ++turns)
        tiles[static_cast<int>(first) + turns] = GetTile(column, row, turns);
}

int SetupTilesComplex(std::span<TileByte> tiles, int stride, int index, int count, TileType first) {
    for (int i = 0; i < count; ++i) {
        // With a stride of 4, index 6 is column 2 of row 1.
        tiles[static_cast<int>(first) + i] = GetTile((index + i) % stride, (index + i) / stride, 0);
    }
    // Lets the next call go on where this one stopped.
    return index + count;
}

std::string ToVariable(std::span<const uint8_t> bytes, std::string_view name) {
    constexpr size_t kPerLine = 16;
    std::string text = fmt::format("byte[] {} = new byte[]\n{{", name);
    for (size_t i = 0; i < bytes.size(); ++i) {
        text += fmt::format("{}{:3}{}", i % kPerLine == 0 ? "\n" : "", bytes[i], i + 1 < bytes.size() ? ", " : "");
    }
    return text + "\n};";
}

} // namespace game::TileUtil
