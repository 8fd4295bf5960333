#pragma once

#include <functional>

namespace game {

/// Whether the player's week of the challenge goes on. If it's over, the player is told, and `onOver` follows. If only
/// the server can tell, they are offered the way back to it, and `tap` may run with a new session.
bool GoesChallengeOn(std::function<void()> onOver, std::function<void()> tap);

} // namespace game
