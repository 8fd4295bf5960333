#pragma once

#include "game/tables/RowRef.h"

namespace game {

struct ReturnGiftTable;

/// The gift for a player who was away so many days: that of the longest absence which they have reached. Null for
/// too short a time.
RowRef<ReturnGiftTable> GetReturnGift(int daysAway);

} // namespace game
