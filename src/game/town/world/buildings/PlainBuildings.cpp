#include "engine/core/Describe.h"
#include "game/town/world/buildings/BuildingBase.h"

namespace game {

/// The rocks on a field that isn't cleared yet.
class LockBuilding final : public BuildingBase {
    COMPONENT(LockBuilding, BuildingBase);

public:
    FieldState State() const override { return FieldState::Rock; }
};

/// A cleared field that waits for a building.
class FieldBuilding final : public BuildingBase {
    COMPONENT(FieldBuilding, BuildingBase);

public:
    FieldState State() const override { return FieldState::Field; }
};

/// It only looks pretty.
class DecoratingBuilding final : public BuildingBase {
    COMPONENT(DecoratingBuilding, BuildingBase);
};

/// Residents live there, or eat from it.
class SatisfactionBuilding final : public BuildingBase {
    COMPONENT(SatisfactionBuilding, BuildingBase);
};

DESCRIBE(LockBuilding) {}
DESCRIBE(FieldBuilding) {}
DESCRIBE(DecoratingBuilding) {}
DESCRIBE(SatisfactionBuilding) {}

} // namespace game
