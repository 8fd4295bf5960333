#pragma once

#include "game/events/EventKinds.h"

namespace game {

// The winning streak: each won stage begins the next with one more special block on the board, up to three.
// Its step is the `last` of the player's progress.

extern const EventKind kBooster;

/// 0 while the event is closed, and after a loss.
int BoosterStep();
/// The player has given the streak up.
void EndBoosterStreak();

} // namespace game
