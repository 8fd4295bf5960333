#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// Links to the terms and the privacy policy. Only accepting them closes it.
class UITermsOfServicePopup : public UIBaseWindow {
    COMPONENT(UITermsOfServicePopup, UIBaseWindow);

public:
    bool OnKeyEscapeExcute() override { return true; }
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void ShowTerms();
    void ShowPrivacyPolicy();
    void OnConfirmClick();
};

} // namespace game
