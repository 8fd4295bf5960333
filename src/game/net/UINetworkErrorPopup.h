#pragma once

#include "game/tables/TextIds.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
}

namespace game {

/// Tells that the network or the server can't be reached. Opening it also has the link try again.
class UINetworkErrorPopup : public UIBaseWindow {
    COMPONENT(UINetworkErrorPopup, UIBaseWindow);

public:
    /// One that is open already is filled anew. `onClose` runs once; `errorNumber` follows the description.
    static UINetworkErrorPopup* Open(TextId title, TextId description, TextId button, Callback onClose = {},
                                     std::optional<int> errorNumber = {});
    /// Does nothing, and answers null, while one is open.
    static UINetworkErrorPopup* OpenModal(TextId title, TextId description, TextId button, Callback onClose = {});
    /// The same with the usual words.
    static UINetworkErrorPopup* OpenModal(Callback onClose = {});

    void OnConfirm() { Close(); }
    bool OnKeyEscapeExcute() override;

private:
    Link<Label> mTitle;
    Link<Label> mDescription;
    Link<Label> mButtonName;
};

} // namespace game
