#include "game/shop/purchase/MailBadge.h"

#include "game/frame/LocalPrefs.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"

namespace game::MailBadge {
namespace {

std::string Key() {
    // A mail may be announced by the very request that has lost the connection.
    const int64_t loggedIn = LoginState::Current().userKey;
    const int64_t player = loggedIn != 0 ? loggedIn : CachingManager::Instance()->AccountOfSave();
    return LocalPrefs::GetKey("{0}_{1}", LocalPrefs::PREFS_SETTING_MAIL_BADGE, player);
}

} // namespace

bool IsShown() {
    return LocalPrefs::GetBoolFromKey(Key(), false);
}

void Set(bool isShown) {
    LocalPrefs::SetBoolFromKey(Key(), isShown);
    UIEvent::Invoke<EventMailBadge>();
}

void Renew(size_t left, size_t known) {
    if (left > known) Set(true);
    else if (left == 0) Set(false);
}

} // namespace game::MailBadge
