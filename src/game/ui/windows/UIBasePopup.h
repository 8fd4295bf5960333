#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// A window that the back key closes.
class UIBasePopup : public UIBaseWindow {
    COMPONENT(UIBasePopup, UIBaseWindow);

public:
    /// Takes the callback as its close callback.
    virtual void OpenPopup(Callback callback) { SetCloseCallBack(std::move(callback)); }
    virtual void ClosePopup() { Close(); }

    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
};

} // namespace game
