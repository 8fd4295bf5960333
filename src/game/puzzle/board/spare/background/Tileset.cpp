/*
 * Loads an atlas texture, works out the size of its tiles, and gives the texture corners for a
 * packed tile. `SimpleTileset` adds a fixed 4 by 4 atlas: its constructor fills `mTiles` from
 * `kSimpleAtlas`, so that one drawing serves several types by being turned. Solid cells choose
 * between two floors by their position.
 */
#include "game/puzzle/board/spare/background/Tileset.h"

#include "engine/core/Log.h"
#include "engine/render/Texture.h"
#include "game/packages/ResourcesManager.h"

#include <bit>

namespace game {
namespace {

// A `TileByte` has three bits each for the column and the row.
constexpr int kMostTiles = 8;
constexpr int kSimpleTiles = 4;
// In pixels, on each side of a tile.
constexpr int kSimpleMargin = 2;

/// A cell of the simple atlas, and how many types it serves by being turned.
struct Drawing {
    TileType first;
    // The type `first` and those right after it in `TileType` take one turn each, so the enum's
    // order matters here.
    int rotations;
};

using enum TileType;

// clang-format off
constexpr Drawing kSimpleAtlas[kSimpleTiles][kSimpleTiles] = {
    {{NORMAL_1, 1}, {NORMAL_2, 1}, {DOT, 1}, {CIRCLE_CROSSING_4, 1}},
    {{CIRCLE_CROSSING_1_LB, 4}, {CIRCLE_CROSSING_2_1_L, 4}, {CIRCLE_CROSSING_2_2_LB, 2}, {CIRCLE_CROSSING_3_LB, 4}},
    {{WALL_1_L, 4}, {CIRCLE_CROSSING_WALL_1_1_L, 4}, {CIRCLE_CROSSING_WALL_1_2_L, 4}, {CIRCLE_CROSSING_WALL_2_L, 4}},
    {{NORMAL_CORNER_WALL_LB, 4}, {CIRCLE_CORNER_WALL_LB, 4}, {WALL_2_H, 2}, {END_L, 4}},
};
// clang-format on

} // namespace

Tileset::Tileset(std::string_view filename, int tilesX, int tilesY, int margin)
    : mTexture(ResourcesManager::LoadBundle<Texture>(fmt::format("images/boards/{}", filename))), mMargin(margin) {
    // Only warns: the atlas still loads, but columns and rows from 8 on can't be told from lower
    // ones in a `TileByte`.
    if (tilesX > kMostTiles || tilesY > kMostTiles) {
        LogWarning("tileset warning ({})", filename);
        LogWarning(" - you can't address more than 8 tiles on the x- and y-axis");
        LogWarning(" - please ensure that your tileset doesn't contain more than 8x8 tiles");
    }
    if (!mTexture) {
        LogError("cant find tileset texture: {}", filename);
        // Leaves before the tile size and the scale are worked out, since both need the texture.
        return;
    }
    const int width = mTexture->Width();
    const int height = mTexture->Height();
    // A texture 520 pixels wide with 4 tiles and a margin of 2 gives 130 - 4 = 126. The divisions
    // drop any remainder.
    mTileW = width / tilesX - 2 * margin;
    mTileH = height / tilesY - 2 * margin;
    mScale = {1 / static_cast<float>(width), 1 / static_cast<float>(height)};
    if (std::has_single_bit(static_cast<unsigned>(width)) && std::has_single_bit(static_cast<unsigned>(height))) {
        LogWarning(
            "tileset warning ({}): the texture size is a power-of-two size. If it was resized to that, lines may "
            "show between the tiles: keep the size in which it was drawn.",
            filename);
    }
}

std::array<Vec2, 4> Tileset::CornersOf(TileByte tile) const {
    const float left = mScale.x * static_cast<float>(mMargin + TileUtil::ColumnOf(tile) * StepX());
    const float right = left + mScale.x * static_cast<float>(mTileW);
    // Rows count from the top but v from the bottom, hence the subtraction from 1. In a texture
    // 520 pixels high with a margin of 2, row 0 starts at 518 / 520.
    const float top = 1 - mScale.y * static_cast<float>(mMargin + TileUtil::RowOf(tile) * StepY());
    const float bottom = top - mScale.y * static_cast<float>(mTileH);
    std::array<Vec2, 4> corners{{{left, top}, {right, top}, {right, bottom}, {left, bottom}}};
    // Each turn moves the last corner to the front: after one, the order is left bottom, left top,
    // right top, right bottom. On a mesh face this turns the picture anticlockwise, so a rim on
    // the left moves to the lower edge.
    std::ranges::rotate(corners, corners.end() - TileUtil::QuarterTurnsOf(tile));
    return corners;
}

SimpleTileset::SimpleTileset(std::string_view filename) : Tileset(filename, kSimpleTiles, kSimpleTiles, kSimpleMargin) {
    for (int row = 0; row < kSimpleTiles; ++row) {
        for (int column = 0; column < kSimpleTiles; ++column) {
            const auto [first, rotations] = kSimpleAtlas[row][column];
            // The rotations in `kSimpleAtlas` add up to 48, one entry for each `TileType`. A
            // drawing added or changed there has to keep that so.
            TileUtil::SetupTilesSimple(mTiles, column, row, rotations, first);
        }
    }
}

TileByte SimpleTileset::GetSolid(int x, int y) const {
    // Neighbouring cells differ in x + y by one, which makes the chequers. A negative odd sum
    // leaves -1, not 0, so the pattern also holds below zero.
    return GetEmpty((x + y) % 2 == 0 ? NORMAL_1 : NORMAL_2);
}

} // namespace game
