#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class TextField;
}

namespace game {

/// The player types or pastes a coupon's code, and the server mails its goods. It is opened without a record.
class UICouponPopup : public UIBasePopup {
    COMPONENT(UICouponPopup, UIBasePopup);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnPasteClick();
    void OnConfirm();
    void OnKeySubmitCoupon();

    Link<TextField> mInput;
    bool mIsAsking = false;
};

} // namespace game
