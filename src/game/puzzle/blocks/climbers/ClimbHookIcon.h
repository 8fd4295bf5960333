#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

/// The hook one cell above a monkey's column, and the picture of its whole rope. It comes from a pool.
class ClimbHookIcon final : public Component {
    COMPONENT(ClimbHookIcon, Component);

public:
    static constexpr std::string_view kResource = "puzzle_tanzle_hook_Icon";

    /// The hook lands, and its rope runs down to a monkey that hangs so many rows below the top one.
    Tween OnMoveTileToCreatePosition(int rows);
    /// The rope follows its monkey up.
    void OnMoveUpperCliming(int rows, float seconds);
    /// While a helper is aimed, the rope stays in front of the blocks, which then stand out from the dark.
    void SetBoosterHighlight(bool isHighlight);
    /// Rolls the rope up, and goes back to its pool.
    void Destroy();

private:
    Tween Stretch(int rows, float seconds);
    void SetRopeLength(float length);

    Link<SceneObject> mTailNode;
    Link<SpriteRenderer> mBodyRenderer;
    float mInitLength = 0;
    bool mIsHighlighted = false;
    Tween mStretch;
};

} // namespace game
