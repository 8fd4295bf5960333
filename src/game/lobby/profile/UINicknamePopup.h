#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class TextField;
}

namespace game {

class PriceTag;
class UICustomLabel;

/// Asks for a new nickname. The first changes are free, later ones have a price. The server has the last word.
class UINicknamePopup : public UIBasePopup {
    COMPONENT(UINicknamePopup, UIBasePopup);

public:
    /// Runs once, after a change.
    void SetChangeNickNameCallBack(Callback callback) { mNickNameChangeCallBack = std::move(callback); }

    void SetInfo(const IUIInfoData& data) override;
    /// The top bar stays as the profile has it.
    bool IsKeyEscapeExcute() const override { return false; }

    void OnCreated() override;

private:
    void ShowPrice();
    bool CanPay() const;
    /// What the player is told once the change is through.
    std::string Explanation() const;
    void OnChangeNickName();
    void OnKeySubmitNickName();
    void OnConfirm();
    /// If not, the player is told why.
    bool MayAskFor(const std::string& name) const;
    void OnChanged(const std::string& explanation);

    Link<TextField> mInput;
    Link<PriceTag> mPrice;
    Link<UICustomLabel> mDescLabel;
    std::vector<Link<SceneObject>> mConfirmBtns; ///< The free one, and the one with the price.

    Callback mNickNameChangeCallBack;
    bool mIsAsking = false;
};

} // namespace game
