#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// Asks whether to log out.
class UILogOutPopup : public UIBasePopup {
    COMPONENT(UILogOutPopup, UIBasePopup);

public:
    static UILogOutPopup* Open(Callback logOutCallBack);

private:
    void OnClickConfirm();

    Callback mLogOutCallBack;
};

} // namespace game
