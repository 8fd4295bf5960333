#include "game/account/login/UITermsOfServicePopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "game/ui/windows/WindowText.h"

namespace game {
namespace {

void OpenInBrowser(const WindowText& address) {
    if (const Result<> opened = Device::Get().OpenAddress(address.words); !opened) LogWarning("{}", opened.Reason());
}

} // namespace

DESCRIBE(UITermsOfServicePopup) {
    OPERATION(ShowTerms);
    OPERATION(ShowPrivacyPolicy);
    OPERATION(OnConfirmClick);
}

void UITermsOfServicePopup::ShowTerms() {
    OpenInBrowser(TextId::TermsAddress);
}

void UITermsOfServicePopup::ShowPrivacyPolicy() {
    OpenInBrowser(TextId::PrivacyAddress);
}

void UITermsOfServicePopup::OnConfirmClick() {
    // LATER push: switch on IsManage and IsNight, and IsHeartFull too unless AccountTerms::MustAgreedPush().
    Close();
}

} // namespace game
