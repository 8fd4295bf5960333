#pragma once

namespace game {

/// Greets the player with the popups that are due, one after the other, and again on each new day that finds them
/// there. The lobby scene calls it once the lobby window is shown and the loading cover has gone.
void LobbyEnterShowUI();

} // namespace game
