#pragma once

// Warnings before the player gives up what a timed event has gathered. Each answers whether its dialog has opened;
// only then does the callback hear the player's answer.

#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

enum class StageModeType;

namespace UIUtils {

/// Leaving the stage would lose the bombs counted in it.
bool BombCheck(const DialogCallback& callback);
/// Leaving the player's newest stage, or one of the weekly challenge, would end their winning streak.
bool BoosterCheck(StageModeType mode, int stageIndex, const DialogCallback& callback);
/// Playing an earlier stage again would end their winning streak.
bool BoosterReplayCheck(StageModeType mode, int stageIndex, const DialogCallback& callback);
/// The picture of a winning streak of 1 to 3; empty for any other.
std::string_view GetBoosterSpriteName(int streak);

} // namespace UIUtils

/// Asks first if giving up the selected stage costs any of that. Answers whether it does; then a yes runs `onConfirm`.
bool WarnBeforeLeaving(std::function<void()> onConfirm);

} // namespace game
