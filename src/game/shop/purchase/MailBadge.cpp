#include "game/shop/purchase/MailBadge.h"

#include "game/frame/LocalPrefs.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"

namespace game::MailBadge {
namespace {

std::string Key() {
    return LocalPrefs::GetKey("{0}_{1}", LocalPrefs::PREFS_SETTING_MAIL_BADGE, LoginState::Current().userKey);
}

} // namespace

bool IsShown() {
    return LocalPrefs::GetBoolFromKey(Key(), false);
}

void Set(bool isShown) {
    LocalPrefs::SetBoolFromKey(Key(), isShown);
    UIEvent::Invoke<EventMailBadge>();
}

} // namespace game::MailBadge
