/*
 * Decides by the device's country who must accept the terms, and keeps the acceptance in the local
 * preferences. OnTermsOfService joins the two: it opens the window only where acceptance is needed
 * and not yet stored. The question about notifications is passed on to PushManager.
 */
#include "game/account/login/AccountTerms.h"

#include "engine/device/Device.h"
#include "engine/text/Unicode.h"
#include "game/account/login/UITermsOfServicePopup.h"
#include "game/frame/LocalPrefs.h"
#include "game/push/PushManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/TextRows.h"
#include "game/ui/windows/UIManager.h"

namespace game::AccountTerms {

std::string GetCountryCode() {
    return ToLower(Device::Get().Facts().country);
}

bool MustAgreedTerms() {
    const std::string country = GetCountryCode();
    // An unknown country asks for nothing.
    if (country.empty()) return false;
    if (country == "kr" || country == "jp") return true;
    // Both sides are put in lower case, so a row with "DE" matches a device that gives "de".
    const auto isOurs = [&country](const EuropeTable& row) { return ToLower(row.code) == country; };
    return static_cast<bool>(TableStore::Rows<EuropeTable>().FindFirst(isOurs));
}

bool MustAgreedPush() {
    return PushManager::MustAgreedPush();
}

bool HasAgreedTerms() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_STRING_TERMS_SERVICE, false);
}

void SetAgreedTerms(bool isAgree) {
    LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_STRING_TERMS_SERVICE, isAgree);
}

void OnTermsOfService() {
    if (HasAgreedTerms() || !MustAgreedTerms()) return;
    // Acceptance is stored when the window closes, not when it opens, so a player who quits before
    // that is asked again.
    if (auto* popup = UIManager::Instance()->OpenModalWindow<UITermsOfServicePopup>())
        popup->SetCloseCallBack([] { SetAgreedTerms(true); });
}

} // namespace game::AccountTerms
