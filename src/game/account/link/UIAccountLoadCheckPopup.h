#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Button;
class TextField;
} // namespace engine

namespace game {

class UICustomLabel;
enum class TextId;

/// Before a game is replaced, the player types a word.
class UIAccountLoadCheckPopup : public UIBasePopup {
    COMPONENT(UIAccountLoadCheckPopup, UIBasePopup);

public:
    /// The callback runs only on a confirmation. The warning tells which game goes, and asks for the word.
    static UIAccountLoadCheckPopup* Open(Callback changeCallBack, TextId warning);

    void SetInfo(const IUIInfoData& data) override;
    void OnCreated() override;

private:
    void OnChangeInput();
    bool IsConfirmed() const;
    void OnLoadClick();

    Link<UICustomLabel> mWarning;
    Link<Button> mBtnLoad;
    Link<TextField> mInput;
    std::string mPreInputStr;
    Callback mSuccessCallBack;
};

} // namespace game
