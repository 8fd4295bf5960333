#pragma once

#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/net/UINetworkErrorPopup.h"

namespace game {

/// Whether a session is open. If none is, the player is offered the login, or told that the server can't be reached.
inline bool CheckSession() {
    if (GameAccountManager::Instance()->RequestLoginSession()) return true;
    if (GameAccountManager::IsLogout()) UIUtils::IsLoginSceenMove();
    else UINetworkErrorPopup::OpenModal();
    return false;
}

} // namespace game
