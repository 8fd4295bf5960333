#pragma once

namespace game::UIUtils {

/// Whether the player has cleared the stage that switches on pause, hearts, helpers, continues and the rest.
bool IsNoticeLobbyOpen();
inline bool IsOpenShop() {
    return IsNoticeLobbyOpen();
}

} // namespace game::UIUtils
