#pragma once

#include <functional>

namespace game {

/// Tells a player who has cleared all stages of the weekly challenge, once. `next` runs at their answer, or at once
/// if there is nothing to tell.
void LobbyChallengeModeGuidePopup(const std::function<void()>& next);

} // namespace game
