#pragma once

#include "engine/scene/Call.h"
#include "game/ui/spare/UISpriteAni.h"

namespace game {

class UIWindowLobby;

/// Lets the animation of a face on the lobby's start button open the newest stage. No template has one: the button
/// opens the stage itself.
class UIFaceAni final : public UISpriteAniEvent {
    COMPONENT(UIFaceAni, UISpriteAniEvent);

public:
    /// Opens the stage without waiting for the animation, if there is an active face that would.
    static void OnStageSelectDisable();

private:
    // The animation's events.
    void OnStageShow();
    void OnStageClickAniStart();

    Link<UIWindowLobby> mLobby;
    bool mIsShow = false; ///< Whether the animation's end opens the stage. Otherwise it calls `mAniendEvent`.
    Call mAniendEvent;
};

} // namespace game
