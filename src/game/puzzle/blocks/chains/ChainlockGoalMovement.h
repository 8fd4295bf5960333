#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

namespace game {

/// The small picture of a block that flies into a lock. It comes from a pool, and goes back by itself.
class ChainlockGoalMovement final : public Component {
    COMPONENT(ChainlockGoalMovement, Component);

public:
    static constexpr std::string_view kResource = "puzzle_collect_element";

    struct Flight {
        std::string sprite;
        Vec2 from; ///< Both in the world.
        Vec2 goal;
        std::function<void()> goalCallback; ///< When it arrives.
        std::function<void()> endCallback;  ///< When it has faded away.
    };
    void Movement(Flight flight) { StartRoutine(Fly(std::move(flight))); }

private:
    enum class GoalStep { Waiting, Hop, Fly, Arrive };

    Routine Fly(Flight flight);
    void SetAnimation(GoalStep step);

    float mMoveSpeed = 1; ///< World units a second.
    Link<Animator> mAnimator;
    Link<SpriteRenderer> mSprite;
};

} // namespace game
