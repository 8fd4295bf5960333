/*
 * Sends the coupon code in the input field to the server and tells the player how it went. Button
 * and key both end in `OnConfirm`, which lets one request run at a time by means of `mIsAsking`.
 * The answer may come after the popup is gone, so the callback holds a `Ref` to it and its own
 * copy of the code.
 */
#include "game/shop/purchase/UICouponPopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/ui/TextField.h"
#include "game/account/SendLoginScene.h"
#include "game/assets/SoundManager.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WhileBusy.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/shop/purchase/ShopRequests.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kAcceptedSound = 28500;

// Empty for a code without a text of its own; `OnConfirm` then passes it to `ShowFailure`.
std::optional<TextId> ToastFor(ResponseError code) {
    switch (code) {
    case ResponseError::NONE: return TextId::CouponAccepted;
    case ResponseError::COUPON_NOT_VALID: return TextId::CouponUnknown;
    case ResponseError::COUPON_ALREADY_USED: return TextId::CouponUsed;
    case ResponseError::COUPON_EXPIRED: return TextId::CouponExpired;
    default: return std::nullopt;
    }
}

} // namespace

DESCRIBE(UICouponPopup) {
    FIELD(mInput);
    OPERATION(OnPasteClick);
    OPERATION(OnConfirm);
    OPERATION(OnKeySubmitCoupon);
}

void UICouponPopup::SetInfo(const IUIInfoData& data) {
    mInput->SetText("");
    UIBasePopup::SetInfo(data);
}

void UICouponPopup::OnPasteClick() {
    const std::string pasted = Device::Get().Clipboard();
    if (!pasted.empty()) mInput->SetText(pasted);
    else mInput->Focus(); // Browsers don't tell what was copied elsewhere, but paste it into an open field.
}

void UICouponPopup::OnConfirm() {
    // A second tap or key press during a request ends here. `CheckSession` is handed this same
    // method to run again.
    if (mIsAsking || !CheckSession(TapAgain(*this, &Self::OnConfirm))) return;
    const std::string code(Trim(mInput->Text()));
    if (code.empty()) {
        UIWindowToast::Open(TextId::CouponEmpty);
        return;
    }
    const auto onAnswer = [popup = Ref(this), code](const RSCallBackData<RSCouponUsePacketBody>& answer) {
        if (popup) popup->mIsAsking = false;
        if (const std::optional<TextId> toast = ToastFor(answer.code)) UIWindowToast::Open(*toast);
        else UIUtils::ShowFailure(answer.code);
        if (!answer.success) return;
        MailBadge::Set(true);
        SoundManager::PlaySound(kAcceptedSound);
        // The player may have typed another code meanwhile, so the field is emptied only if it
        // still holds the one sent.
        if (popup && Trim(popup->mInput->Text()) == code) popup->mInput->SetText("");
    };
    // If nothing was sent the flag stays down, and the player can try again.
    mIsAsking = WhileBusy(std::bind_front(RequestCouponUse, code), onAnswer) == Sent::Yes;
}

void UICouponPopup::OnKeySubmitCoupon() {
    OnConfirm();
    SoundManager::PlaySound(kClickSound);
}

} // namespace game
