#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Button;
class TextField;
} // namespace engine

namespace game {

/// Before the game on this device is replaced, the player types a word.
class UIAccountLoadCheckPopup : public UIBasePopup {
    COMPONENT(UIAccountLoadCheckPopup, UIBasePopup);

public:
    /// The callback runs only on a confirmation.
    static UIAccountLoadCheckPopup* Open(Callback changeCallBack);

    void SetInfo(const IUIInfoData& data) override;
    void OnCreated() override;

private:
    void OnChangeInput();
    bool IsConfirmed() const;
    void OnLoadClick();

    Link<Button> mBtnLoad;
    Link<TextField> mInput;
    std::string mPreInputStr;
    Callback mSuccessCallBack;
};

} // namespace game
