/*
 * Builds the outlines with which pieces collide, and the settings and walls of the world they move
 * in. A collider picks its outline by `FlowCell`, in cells, and scales it to the object's own
 * units. `DistanceToBlock` repeats the geometry of `BlockOutline` from the same constants, so a
 * change to the octagon's form must be made in both.
 */
#include "game/puzzle/board/BoardPhysics.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"

namespace game {
namespace {

// All in cells.

/// An octagon, narrower than its cell, so that columns don't touch.
constexpr Vec2 kBlockHalf{0.47f, 0.4925f};
constexpr float kBlockCorner = 0.2f;
/// Between fixed pieces of a full cell, blocks jam.
constexpr float kFixedHalf = 0.48f;
/// Without a flat foot, the block below a slope would rest too high.
constexpr float kSlopeFoot = 0.3f;

Outline BlockOutline() {
    const auto [x, y] = kBlockHalf;
    const float cut = kBlockCorner;
    return Outline::Polygon(std::array<Vec2, 8>{{{x, cut - y},
                                                 {x, y - cut},
                                                 {x - cut, y},
                                                 {cut - x, y},
                                                 {-x, y - cut},
                                                 {-x, cut - y},
                                                 {cut - x, -y},
                                                 {x - cut, -y}}});
}

// `openSide` mirrors the shape. For 1, the foot spans x from -0.48 to -0.18, and the slanted face
// runs from its right end up to (0.48, 0.48).
Outline SlopeOutline(float openSide) {
    const float half = kFixedHalf;
    return Outline::Polygon(std::array<Vec2, 4>{{{-half * openSide, -half},
                                                 {(kSlopeFoot - half) * openSide, -half},
                                                 {half * openSide, half},
                                                 {-half * openSide, half}}});
}

Outline OutlineInCells(FlowCell shape) {
    switch (shape) {
    case FlowCell::Fixed: return Outline::Box(Vec2{2, 2} * kFixedHalf);
    case FlowCell::SlopeLeft: return SlopeOutline(1);
    case FlowCell::SlopeRight: return SlopeOutline(-1);
    default: return BlockOutline();
    }
}

} // namespace

// `Flow` divides by the same gravity for its blocks' scale, so `kBoardGravity` cancels out and
// they rise with `rise` cells/s².
PhysicsSettings BoardPhysicsSettings() {
    return {.unitsPerMeter = kCellSize,
            .gravity = {0, -kBoardGravity * kCellSize},
            .substeps = 2,
            .velocityPasses = 4,
            .positionPasses = 1,
            .restSpeed = 0.3f * kCellSize,
            .restSeconds = 0.25f};
}

float DistanceToBlock(Vec2 point) {
    // Folded into one quarter, the outline is a side, the cut corner and the top.
    const Vec2 folded{std::abs(point.x), std::abs(point.y)};
    const Vec2 sideEnd = kBlockHalf - Vec2{0, kBlockCorner};
    const Vec2 cut{-kBlockCorner, kBlockCorner};
    // The nearest point of the cut, held between its ends. For (0.5, 0.5) it is about (0.381,
    // 0.381), which gives a distance of 0.17; a point inside the outline gives 0.
    const Vec2 corner = sideEnd + cut * Clamp01(Dot(folded - sideEnd, cut) / cut.LengthSquared());
    return Vec2{std::max(folded.x - corner.x, 0.0f), std::max(folded.y - corner.y, 0.0f)}.Length();
}

DESCRIBE(PieceCollider) {
    type.Field("shape", &PieceCollider::mShape);
    type.Field("cell", &PieceCollider::mCell);
}

Outline PieceCollider::GetOutline() const {
    Outline outline = OutlineInCells(mShape);
    for (Vec2& corner : outline.corners) corner *= mCell;
    return outline;
}

// For an area from (0, 0) to (8, 10), the walls are 8 thick and reach down to -20, and the roof
// also covers their tops. The bottom stays open, since new blocks come in from there.
void AddBoardWalls(SceneObject& object, const Rect& inside) {
    const auto add = [&](const Rect& wall) { object.Add<BoxCollider>(wall.Size()).SetOffset(wall.Center()); };
    const float thickness = inside.Size().x;
    const float bottom = inside.min.y - 2 * inside.Size().y;
    add({{inside.min.x - thickness, inside.max.y}, inside.max + Vec2{thickness, thickness}});
    add({{inside.min.x - thickness, bottom}, {inside.min.x, inside.max.y}});
    add({{inside.max.x, bottom}, {inside.max.x + thickness, inside.max.y}});
}

} // namespace game
