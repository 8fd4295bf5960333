#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/frame/UIEventData.h"

namespace game {

/// A button over the balloon dock while its balloons are away. It leads to their window.
class VesselsShortcut : public Component {
    COMPONENT(VesselsShortcut, Component);

private:
    void OnCreated() override;
    void OnActivated() override;
    void LateUpdate() override;
    void OnChange(const UIVesselsButtonEventData& change) { mTarget = change.isActive ? change.target : nullptr; }
    void OnClick();

    Link<SceneObject> mButton;

    Ref<SceneObject> mTarget;
};

} // namespace game
