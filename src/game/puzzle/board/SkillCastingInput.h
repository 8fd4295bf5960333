#pragma once

#include "engine/core/Math.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// A skill or booster that waits for the player to aim it.
class SkillCastingInput {
public:
    /// The game time at which it began to wait.
    virtual double InputStartTime() const = 0;
    /// Whether it is aimed at a point rather than a tile.
    virtual bool WantsPosition() const = 0;
    /// Whether it accepts this target.
    virtual bool InputAvaliave(const Tile& tile) const = 0;
    /// What it would hit where it is aimed now.
    virtual TileList GetExplosionList() const { return {}; }

    virtual void OnInput(Tile& tile) = 0;
    virtual void OnInput(Vec2 worldPosition) = 0;

protected:
    ~SkillCastingInput() = default;
};

} // namespace game
