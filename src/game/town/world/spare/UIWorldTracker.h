#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Keeps a button over something in the town, however that is panned and zoomed.
class UIWorldTracker : public Component {
    COMPONENT(UIWorldTracker, Component); // Field: mOffset.

public:
    void SetTarget(Ref<SceneObject> target);

private:
    void LateUpdate() override { Follow(); }
    void Follow();

    Vec2 mOffset; ///< In the space in which the target stands.
    Ref<SceneObject> mTarget;
};

} // namespace game
