/*
 * Turns a stored flag into the visibility of whole lists of objects. The setters store the flag
 * and then call the virtual `ToggleObjectSetting`, so the variant with three lists applies its own
 * rule whichever setter was used.
 */
#include "game/ui/widgets/UICustomToggleObject.h"

#include "engine/core/Describe.h"
#include "game/frame/ObjectExtensions.h"

namespace game {
namespace {

void Show(const std::vector<Link<SceneObject>>& objects, bool shown) {
    for (const Link<SceneObject> object : objects) SetActiveSelf(object, shown);
}

} // namespace

DESCRIBE(UICustomToggleObject) {
    FIELD(mActivate).Optional();
    FIELD(mDeactivate).Optional();
    FIELD(mIsActive);
    OPERATION(SetToggleActive);
    OPERATION(Toggle);
    OPERATION(SetDisableAll);
}

void UICustomToggleObject::SetToggleActive(bool active) {
    mIsActive = active;
    ToggleObjectSetting();
}

void UICustomToggleObject::SetDisableAll() {
    Show(mActivate, false);
    Show(mDeactivate, false);
}

// The lists get opposite values, so one call both shows the one and hides the other.
void UICustomToggleObject::ToggleObjectSetting() {
    Show(mActivate, mIsActive);
    Show(mDeactivate, !mIsActive);
}

DESCRIBE(UICustomToggleObject3) {
    FIELD(mComplete).Optional();
    FIELD(mIsComplete);
    OPERATION(SetToggleComplete);
    OPERATION(ToggleActive);
    OPERATION(ToggleComplete);
}

void UICustomToggleObject3::SetToggleComplete(bool complete) {
    mIsComplete = complete;
    ToggleObjectSetting();
}

// While complete, `ToggleActive` still flips `mIsActive`, but both base lists stay hidden. The
// flipped state shows once complete is taken back.
void UICustomToggleObject3::ToggleObjectSetting() {
    Show(mComplete, mIsComplete);
    if (mIsComplete) SetDisableAll();
    else UICustomToggleObject::ToggleObjectSetting();
}

} // namespace game
