#pragma once

#include <functional>

namespace engine::player {

/// What lets a tick pass for all that a player does from now on, instead of the engine's tick alone: for whoever draws
/// or times each one.
void PassTicksWith(std::function<void()> tick);

} // namespace engine::player
