#pragma once

#include "engine/core/Enum.h"

namespace game {

// clang-format off
/// The kinds of timed events. An announced event bears the name of its kind.
NAMED_ENUM(LimitedEvent,
    NONE, ATTENDANCE, GOLD, RUN, BOOSTER, BOMB, BINGO, SCORE, CONTINUE, WAKE, ROULETTE, MARBLE, FORTUNE, CAPSULE,
    FLORIST, MAGICPOT, GACHA, TREASURE, WAFFLE, NIGHTSHIFT,
    PRESENT1, PRESENT2, PRESENT3, PRESENT4, PRESENT5, PRESENT6, PRESENT7, PRESENT8, PRESENT9, PRESENT10);
// clang-format on

} // namespace game
