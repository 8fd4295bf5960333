#include "game/account/login/UITermsOfServicePopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "game/account/login/AccountTerms.h"
#include "game/push/PushManager.h"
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
    PushManager::Instance()->SetManage(true);
    PushManager::SetNight(true);
    if (!AccountTerms::MustAgreedPush()) PushManager::SetHeartFull(true);
    Close();
}

} // namespace game
