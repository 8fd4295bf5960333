#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Shows one of two lists of objects. Until its first call they are as the template has them.
class UICustomToggleObject : public Component {
    COMPONENT(UICustomToggleObject, Component); // Fields: mActivate, mDeactivate, mIsActive.

public:
    void SetToggleActive(bool active);
    void Toggle() { SetToggleActive(!mIsActive); }
    /// Hides both lists; its state stays.
    void SetDisableAll();
    virtual void ToggleObjectSetting();

private:
    std::vector<Link<SceneObject>> mActivate;
    std::vector<Link<SceneObject>> mDeactivate;
    bool mIsActive = true;
};

/// With a third list, which shows in the place of either once it is complete.
class UICustomToggleObject3 : public UICustomToggleObject {
    COMPONENT(UICustomToggleObject3, UICustomToggleObject); // Fields: mComplete, mIsComplete.

public:
    void SetToggleComplete(bool complete);
    void ToggleActive() { Toggle(); }
    void ToggleComplete() { SetToggleComplete(!mIsComplete); }
    void ToggleObjectSetting() override;

private:
    std::vector<Link<SceneObject>> mComplete;
    bool mIsComplete = false;
};

} // namespace game
