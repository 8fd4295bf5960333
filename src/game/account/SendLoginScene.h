#pragma once

#include <functional>

namespace game {

/// Logs the player out, and goes to the login window behind a fade. While the screen is dark it raises
/// `EventLoggedOut`; a login scene that is current already opens its window again on that.
void SendLoginScene();

/// Whether a session is open. If one is likely to be back in a moment, `tap` runs with it. Otherwise the player is
/// offered the login, or told that the server can't be reached.
bool CheckSession(std::function<void()> tap = {});

namespace UIUtils {

/// Tells a player who is logged out that a feature needs a login, and offers the way there.
void IsLoginSceenMove();

} // namespace UIUtils
} // namespace game
