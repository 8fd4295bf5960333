#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// The lobby's invitation to link the account, with the present for it. Its button leads to the login window.
class UIAccountConnectPopup : public UIBasePopup {
    COMPONENT(UIAccountConnectPopup, UIBasePopup);

public:
    /// Whether the lobby shows the button that opens it.
    static bool IsOffered();
    static UIAccountConnectPopup* Open();

    void SetInfo(const IUIInfoData& data) override;

private:
    void OnClickLobby();

    Link<Label> mItemCount;
    Link<Picture> mItemSprite;
};

} // namespace game
