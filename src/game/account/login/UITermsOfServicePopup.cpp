/*
 * Opens the terms and the privacy policy in the browser and, on confirmation, switches on
 * notification settings and closes. The acceptance itself is stored by the close callback that
 * AccountTerms sets.
 */
#include "game/account/login/UITermsOfServicePopup.h"

#include "engine/core/Describe.h"
#include "game/account/login/AccountTerms.h"
#include "game/net/WebAddresses.h"
#include "game/push/PushManager.h"
#include "game/ui/windows/WindowText.h"

namespace game {

DESCRIBE(UITermsOfServicePopup) {
    OPERATION(ShowTerms);
    OPERATION(ShowPrivacyPolicy);
    OPERATION(OnConfirmClick);
}

void UITermsOfServicePopup::ShowTerms() {
    OpenInBrowser(WindowText(TextId::TermsAddress).words);
}

void UITermsOfServicePopup::ShowPrivacyPolicy() {
    OpenInBrowser(WindowText(TextId::PrivacyAddress).words);
}

void UITermsOfServicePopup::OnConfirmClick() {
    PushManager::Instance()->SetManage(true);
    PushManager::SetNight(true);
    // Where the player must be asked about notifications first, this one is left as it was.
    if (!AccountTerms::MustAgreedPush()) PushManager::SetHeartFull(true);
    Close();
}

} // namespace game
