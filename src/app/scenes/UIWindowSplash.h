#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// The first picture. It stays until the login window stands behind it, and takes no taps.
class UIWindowSplash : public UIBaseWindow {
    COMPONENT(UIWindowSplash, UIBaseWindow);

public:
    /// It needs no table, and so can be shown before anything is loaded.
    static void Show();
    /// Fades it away, if it is there. The login window shows the same picture by now.
    static void End();

    bool IgnoreBanner() const override { return true; }

private:
    Routine FadeAway();

    Link<SceneObject> mPicture;
    Link<Panel> mCurrentPanel;
};

} // namespace game
