#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class UICustomBadgeButton;

/// The chest beside the start button. It names the stage that it waits for, and opens once that is cleared.
class StageChestButton : public Component {
    COMPONENT(StageChestButton, Component);

public:
    /// It hides once the last chest has been opened.
    void Refresh();

private:
    void OnStageClearGachaClick();

    Link<UICustomBadgeButton> mButton;
    std::vector<Link<SceneObject>> mRewardStageButtonGroups; ///< Shut, and ready to be opened.
    Link<Label> mCaption;
};

} // namespace game
