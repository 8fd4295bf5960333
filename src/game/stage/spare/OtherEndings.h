#pragma once

// Two other ways from a won stage to its result. Nothing starts them: the stage plays the board's clear animation.

#include "engine/core/Routine.h"
#include "game/frame/Game.h"

namespace game {

class PuzzleStageManager;

/// Without any show.
Routine OpenWinPopupAsync(PuzzleStageManager& stage);
/// The spare moves become specials, which go off. The board then opens the result.
Routine OpenAwardPopup(PuzzleStageManager& stage);

} // namespace game
