#pragma once

// What all ways into a stage have in common.

#include <functional>

namespace game {

/// Whether the player can pay for a try. If not, they are told when they can.
bool CheckHeart();

/// For when the try is paid for: after a moment the screen darkens, and stays so when `enter` has run.
/// No tap and no back key counts meanwhile.
void FadeIntoStage(std::function<void()> enter);

} // namespace game
