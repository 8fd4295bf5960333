/*
 * Redeems codes through the popup as a player would: the text goes into the clipboard, a tap
 * pastes it, and another tap sends it. The toast, the server's mailbox and the field's text then
 * show the outcome.
 */
#include "game/shop/purchase/UICouponPopup.h"

#include "engine/ui/TextField.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/shop/purchase/MailBadge.h"
#include "support/AccountTest.h"

namespace game {
namespace {

class UICouponPopupTest : public AccountTest {
protected:
    UICouponPopupTest() {
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Windows().OpenModalWindow<UICouponPopup>();
        Settle();
    }

    static UICouponPopup& Popup() { return *Shown<UICouponPopup>(); }
    static const std::string& Code() { return PartOf(Popup(), "code").Get<TextField>().Text(); }

    void Paste(const std::string& text) {
        Device::Get().SetClipboard(text);
        Tap(Popup(), "paste");
        Settle();
    }
};

TEST_F(UICouponPopupTest, EachOutcomeHasItsToast) {
    // The order matters. " cocoa " is accepted without its spaces, so the same word in full-width
    // letters behind a wide space counts as used, which shows that both are read as one code.
    const std::pair<std::string, TextId> kCases[] = {
        {" cocoa ", TextId::CouponAccepted},
        {"", TextId::CouponEmpty},
        {"\u3000ｃｏｃｏａ", TextId::CouponUsed},
        {"YESTERDAY", TextId::CouponExpired},
        {std::string(10'000, 'A'), TextId::CouponUnknown},
    };
    for (const auto& [code, toast] : kCases) {
        Paste(code);
        Tap(Popup(), "redeem");
        TickFor(0.3f);
        EXPECT_TRUE(Shows(TextTables::GetText(toast))) << code.substr(0, 20);
    }
    // Five attempts, but only the accepted one sends goods.
    EXPECT_EQ(Server().MailboxOf(LoginState::Current().userKey).size(), 1u);
    EXPECT_TRUE(MailBadge::IsShown());
}

TEST_F(UICouponPopupTest, WithoutAConnectionTheCodeStays) {
    Paste("COCOA");
    Server().Stop();
    Settle();
    Tap(Popup(), "redeem");
    EXPECT_TRUE(Shown<UINetworkErrorPopup>());
    EXPECT_EQ(Code(), "COCOA");
}

} // namespace
} // namespace game
