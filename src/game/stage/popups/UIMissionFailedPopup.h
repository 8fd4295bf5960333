#pragma once

#include "game/stage/popups/LossPopup.h"

namespace engine {
class Label;
}

namespace game {

class UICannotContinueTip;

/// A kind word after a loss that no continue can mend, and a retry.
class UIMissionFailedPopup : public LossPopup {
    COMPONENT(UIMissionFailedPopup, LossPopup);

public:
    using UIBasePopup::OpenPopup;
    /// `killBossId` is the block that has ended the stage, or 0.
    void OpenPopup(int killBossId);

private:
    void OnStageRestart();

    Link<Label> mTitle;
    Link<SceneObject> mKindWord; ///< A tip takes its place.
    Link<UICannotContinueTip> mCannotContinueTip;
};

} // namespace game
