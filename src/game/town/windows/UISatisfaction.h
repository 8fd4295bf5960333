#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

class UIChangeProgressBar;

/// How many residents there are, and whether the town has the homes and the food that they need.
class UISatisfaction : public Component {
    COMPONENT(UISatisfaction, Component);

private:
    void OnCreated() override;
    void OnActivated() override { SetUI(); }
    void SetUI();
    void OnClickHelp();

    Link<SceneObject> mContent; ///< Hidden before the first resident comes.
    Link<Label> mStateLabel;
    Link<UIChangeProgressBar> mHouseBar;
    Link<UIChangeProgressBar> mFoodBar;
};

} // namespace game
