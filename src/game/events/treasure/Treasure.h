#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/TableStore.h"

namespace game {

struct EventTreasureTable;
struct GachaTable;

// Treasure isle: each day five chests fill up as blocks are popped in stages that are won. A full one gives a prize.

extern const EventKind kTreasure;

namespace TreasureProgress {

constexpr EventNumbers kBoxes{1};       ///< Which chest stands at each place, by `index`.
constexpr EventNumbers kPoppedToday{2}; ///< For the chest at that place.
constexpr EventNumbers kOpenedToday{3}; ///< By `index`.

} // namespace TreasureProgress

enum class BoxState { NONE, PROGRESS, COMPLETE, REWARDED };

/// The blocks popped for this chest today.
int64_t TreasureCount(const EventTreasureTable& box, const EventApiData& progress);
BoxState TreasureState(const EventTreasureTable& box, const EventApiData& progress);

bool OnEventTreasureMessage(const struct EventTreasureMsg& message);
/// Opens a full chest for this prize. It is refused, and changes nothing, if the event is over or the chest isn't full.
struct EventTreasureMsg {
    int16_t type = 0; ///< The chest's `index`.
    RowRef<GachaTable> table;

    static constexpr auto kHandler = OnEventTreasureMessage;
};

} // namespace game
