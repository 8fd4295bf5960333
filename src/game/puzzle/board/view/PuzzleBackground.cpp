#include "game/puzzle/board/view/PuzzleBackground.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/level/Level.h"

namespace game {
namespace {

constexpr float kCellUnits = 110.5f;
constexpr int kTilesAcross = 4;
/// Around each tile, as a share of the step from one to the next.
constexpr float kMargin = 2.0f / 66;

/// A bit for each neighbour, from the highest down, as they lie in the tileset's drawing.
constexpr std::array<Cell, 8> kNeighbours{{{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}}};
/// For each tile, the neighbours that it has a rim against. The first two are the floor's.
constexpr std::array kRims{-1, -1, 90, 165, 4, 132, 36, 133, 16, 48, 17, 49, 18, 50, 66, 74};

struct Face {
    int tile = 0;
    int quarterTurns = 0;
};

/// The neighbours with a floor, as a tile that is turned so often sees them. The tileset lies upside down.
int MaskAround(const Level& level, Cell cell, int quarterTurns) {
    const auto hasFloor = [&](int right, int up) { return !level.IsHole(cell.x + right, cell.y - up); };
    int mask = 0;
    for (Cell step : kNeighbours) {
        for (int turn = 0; turn < quarterTurns; ++turn) step = {-step.y, step.x};
        const bool isCornerOfSide = step.x != 0 && step.y != 0 && (hasFloor(step.x, 0) || hasFloor(0, step.y));
        mask = mask << 1 | (hasFloor(step.x, step.y) && !isCornerOfSide);
    }
    return mask;
}

std::optional<Face> FaceOf(const Level& level, Cell cell) {
    if (!level.IsHole(cell.x, cell.y)) return Face{(cell.x + level.height - 1 - cell.y) % 2};
    for (int turns = 0; turns < 4; ++turns) {
        if (const int tile = GetIndexOf(kRims, MaskAround(level, cell, turns)); tile >= 0) return Face{tile, turns};
    }
    return std::nullopt;
}

void AddQuad(std::vector<Vertex>& mesh, Vec2 middle, Face face, const Rect& tileset) {
    constexpr std::array<Vec2, kQuadCorners> kCorners{{{0, 0}, {0, 1}, {1, 1}, {1, 0}}};
    const int row = face.tile / kTilesAcross;
    const Vec2 tile{static_cast<float>(face.tile % kTilesAcross), static_cast<float>(row)};
    for (size_t corner = 0; corner < kQuadCorners; ++corner) {
        const Vec2 within = kCorners[(corner + face.quarterTurns) % kQuadCorners] * (1 - 2 * kMargin);
        const Vec2 fromTopLeft = (tile + Vec2{kMargin, kMargin} + within) / kTilesAcross;
        const Vec2 uv{Lerp(tileset.min.x, tileset.max.x, fromTopLeft.x),
                      Lerp(tileset.max.y, tileset.min.y, fromTopLeft.y)};
        mesh.push_back({middle + (kCorners[corner] - Vec2{0.5f, 0.5f}) * kCellUnits, uv, Premultiplied({})});
    }
}

} // namespace

DESCRIBE(PuzzleBackground) {
    FIELD(mTileset);
}

void PuzzleBackground::OnLoadedLevel(const Level& level) {
    OnClosedLevel();
    if (!mTileset) return;
    SetTexture(mTileset->texture);
    for (int y = -1; y <= level.height; ++y) {
        for (int x = -1; x <= level.width; ++x) {
            const Vec2 halfCells{static_cast<float>(2 * x + 1 - level.width),
                                 static_cast<float>(level.height - 1 - 2 * y)};
            if (const std::optional<Face> face = FaceOf(level, {x, y}))
                AddQuad(GetMesh().Edit(), halfCells * (kCellUnits / 2), *face, mTileset->uv);
        }
    }
}

} // namespace game
