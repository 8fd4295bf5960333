#pragma once

#include "game/ui/windows/FadeAction.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// The dark of `UIFade`. It closes itself once the screen is clear.
class UIWindowFade : public UIBaseWindow {
    COMPONENT(UIWindowFade, UIBaseWindow);

public:
    using Data = UIWindowFadeData;

    bool isFadePlayEnd() const { return !mFade || !mFade->IsPlaying(); }
    bool IsFadeStateEnd(Fade state) const { return !mFade || (isFadePlayEnd() && mFade->IsFadeState(state)); }

    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override { return true; }
    bool IgnoreBanner() const override { return true; }

private:
    Link<FadeAction> mFade;
};

} // namespace game
