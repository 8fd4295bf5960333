#pragma once

// What all ways into a stage have in common, and the way home.

#include <functional>

namespace game {

enum class StageModeType;

/// Whether the stage can be built. If not, the player is told, and the log has the reason.
bool CheckLevel(StageModeType mode, int stageIndex);
/// Whether the player can pay for a try. If not, they are told, and see the shop's hearts.
bool CheckHeart();

/// For when the try is paid for: after a moment the screen darkens, and stays so when `enter` has run.
/// No tap and no back key counts meanwhile.
void FadeIntoStage(std::function<void()> enter);

// The two ways to enter from within the stage scene. They run in the dark, and take all windows away.

void EnterSameStage();
/// The one that the save names as selected.
void EnterNextStage();

/// From the stage scene to the lobby.
void GoHome();

} // namespace game
