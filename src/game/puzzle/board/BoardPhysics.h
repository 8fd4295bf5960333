#pragma once

// The sizes and shapes with which blocks slide past each other and come to lie in their cells.

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/puzzle/board/Currents.h"

namespace game {

/// In world units.
constexpr float kCellSize = 110.5f / 960;
/// In cells/s², downwards. Blocks rise because their gravity scale is negative.
constexpr float kBoardGravity = 25 / 0.15f;

/// For `Physics::BeginWorld`, at each start of a level.
PhysicsSettings BoardPhysicsSettings();

/// How far a point is from the outline of a moving block, given its place from that block's middle. All in cells.
float DistanceToBlock(Vec2 point);

/// The shape of a piece that fills one cell.
class PieceCollider final : public Collider {
    COMPONENT(PieceCollider, Collider); // Fields: shape, cell.

public:
    /// `Open` is the shape of a block that moves. `cell` is a cell's size in the object's own units.
    explicit PieceCollider(FlowCell shape = FlowCell::Open, float cell = 1) : mShape(shape), mCell(cell) {}

private:
    Outline GetOutline() const override;

    FlowCell mShape;
    float mCell;
};

/// Gives `object` a roof and two side walls around `inside` (in its own units), which reach far below it.
void AddBoardWalls(SceneObject& object, const Rect& inside);

} // namespace game
