#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Animator;
}

namespace game {

/// The flight of one goal icon: it hops out of its block, flies home, and sinks into the goal.
class UIGoalMovement final : public Component {
    COMPONENT(UIGoalMovement, Component);

public:
    struct Flight {
        Vec2 goalPosition;      ///< In the world.
        float extraSeconds = 0; ///< Before it leaves, so that the icons of one tap land one by one.
        std::function<void()> whenArrived;
        std::function<void()> whenOver;
    };

    /// From where it is now.
    void Movement(Flight flight) { StartRoutine(Fly(std::move(flight))); }

private:
    Routine Fly(Flight flight);

    Link<Animator> mAnimator;
    Link<SceneObject> mRootNode; ///< Shrinks on the way.
    float mMoveSpeed = 0.95f;    ///< World units a second.
};

} // namespace game
