#pragma once

#include "game/events/UIEventBasePopup.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// The rocket of the winning streak: it climbs a step with each won stage.
class UIEventBoosterPopup : public UIEventBasePopup {
    COMPONENT(UIEventBoosterPopup, UIEventBasePopup);

protected:
    void Refresh() override;

private:
    Link<SceneObject> mFlame;
    Link<Label> mCurrentStep;
    Link<ProgressBar> mStepSlider;
    std::vector<Link<SceneObject>> mGroupObjectArray; ///< The steps that are reached.
    std::vector<Link<SceneObject>> mStepObjectArray;  ///< Around the present one.
    std::vector<Link<Label>> mStepTitles;
};

} // namespace game
