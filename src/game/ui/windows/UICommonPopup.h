#pragma once

#include "game/ui/windows/UIBasePopup.h"
#include "game/ui/windows/WindowText.h"

namespace engine {
class Label;
}

namespace game {

/// A message under a title, with one button whose words the caller chooses. It is built in.
class UICommonPopup : public UIBasePopup {
    COMPONENT(UICommonPopup, UIBasePopup);

public:
    /// The callback runs once, however the player closes it.
    static UICommonPopup* Open(const WindowText& title, const WindowText& description, const WindowText& buttonText,
                               Callback callBack = {});

private:
    Link<Label> mTitle;
    Link<Label> mDescription;
    Link<Label> mButtonText;
};

} // namespace game
