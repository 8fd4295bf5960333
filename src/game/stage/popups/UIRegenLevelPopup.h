#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

/// Tells that a stuck board gets new colours. Its times are game time.
class UIRegenLevelPopup : public UIBasePopup {
    COMPONENT(UIRegenLevelPopup, UIBasePopup);

public:
    using UIBasePopup::OpenPopup;
    /// `onOpened` runs a moment later, even if the popup has been closed by then: the board may begin.
    void OpenPopup(Callback onOpened, Callback onClose);
    /// The board is done.
    void CloseTrigger();

    void InActive() override;

private:
    Routine AnimateText();
    Routine TellOpenedSoon();
    Routine CloseSoon();

    Link<Label> mTextLabel;
    Link<Animator> mAnimator;

    RoutineHandle mAnimateTextRoutine;
    Callback mOnOpened;
};

} // namespace game
