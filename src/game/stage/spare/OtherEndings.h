#pragma once

// Other ways from a stage to its result. Nothing starts them: the stage plays the board's clear animation, and each
// mode has a result window of its own.

#include "engine/core/Routine.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

enum class AfterLoss;
struct UIGameReultData;

/// Without any show.
Routine OpenWinPopupAsync();
/// The spare moves become specials, which go off. The board then opens the result.
Routine OpenAwardPopup();
/// For a try that is counted already. A win opens the window that serves both modes.
void CallBackStageEnd(AfterLoss afterLoss, const UIGameReultData& result, const std::function<void()>& callback);

} // namespace game
