#pragma once

#include "engine/render/SpriteRenderer.h"
#include "game/frame/Game.h"

namespace game {

/// The front of the house, with windows and bunting, before the closed columns at one side of a narrow level. Its
/// origin is the middle of its top edge, its units are UI units.
class HouseWing final : public Component {
    COMPONENT(HouseWing, Component);

public:
    /// The plaster goes on `tuckedDown` below the size, behind the clouds. The blocks are at the side `inwards`: -1
    /// or 1.
    void Fit(Vec2 size, float tuckedDown, float inwards);

private:
    Link<SpriteRenderer> mWall;
    Link<SpriteRenderer> mPost;
    Link<SceneObject> mBunting;
    std::vector<Link<SceneObject>> mWindows; ///< From the top; as many show as there is room for.
};

} // namespace game
