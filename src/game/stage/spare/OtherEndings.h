#pragma once

// Two other ways from a won stage to its result. Nothing starts them: the stage plays the board's clear animation.

#include "engine/core/Routine.h"
#include "game/frame/Game.h"

namespace game {

/// Without any show.
Routine OpenWinPopupAsync();
/// The spare moves become specials, which go off. The board then opens the result.
Routine OpenAwardPopup();

} // namespace game
