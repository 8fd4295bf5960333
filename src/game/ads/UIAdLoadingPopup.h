#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
}

namespace game {

/// What the game shows where no advertisement comes. It closes by itself after twenty seconds, or at a tap.
class UIAdLoadingPopup : public UIBaseWindow {
    COMPONENT(UIAdLoadingPopup, UIBaseWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
    void Update() override;

private:
    Link<Label> mRemainTime;
    double mCloseTime = 0; ///< On the clock that nobody can set.
};

} // namespace game
