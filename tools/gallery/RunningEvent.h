#pragma once

#include "game/protocol/LimitedEvent.h"
#include "game/protocol/PlayerRecords.h"

namespace gallery {

/// From now on an event of this kind runs, and no other: it began yesterday and ends in five days. Answers the progress
/// of a player who has just come to it; change that as you need it.
game::EventApiData& StartEvent(game::LimitedEvent kind, int param1 = 0, int param2 = 0);

} // namespace gallery
