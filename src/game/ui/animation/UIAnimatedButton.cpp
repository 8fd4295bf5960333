/*
 * Turns a button click into a timed press in the animator. Activation subscribes to the button, a
 * click restarts a routine, and the routine switches the animator's flag on and off again.
 */
#include "game/ui/animation/UIAnimatedButton.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "game/frame/LookExtensions.h"

namespace game {

DESCRIBE(UIAnimatedButton) {
    OPERATION(OnButtonClick);
}

void UIAnimatedButton::OnActivated() {
    Button* button = Object().Find<Button>();
    if (!button) return;
    // At each activation, since a stay in a pool ends its listening.
    button->onClick.Remove(*this);
    button->onClick.Add(*this, [this] { OnButtonClick(); });
}

void UIAnimatedButton::OnButtonClick() {
    StopAllRoutines();
    StartRoutine(ShowPress());
}

Routine UIAnimatedButton::ShowPress() {
    constexpr float kPressedSeconds = 0.88f;
    // Still set if the click cut off an earlier run. The flag then goes off for one frame, so that
    // the animator can see it rise again.
    if (mBlockInput) {
        SetPressed(false);
        co_await NextFrame();
    }
    SetPressed(true);
    co_await Seconds(kPressedSeconds);
    SetPressed(false);
}

void UIAnimatedButton::SetPressed(bool pressed) {
    mBlockInput = pressed;
    SetBoolEvent(Object().Find<Animator>(), "Pressed", pressed);
}

} // namespace game
