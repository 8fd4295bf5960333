#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"

namespace game {

struct EventFloristTable;

// The flower market. Marked blocks give flowers, which won stages bring home, and its offers cost flowers. Each can be
// bought so many times a day, or in the whole event.

extern const EventKind kFlorist;

namespace FloristProgress {

constexpr EventNumber kFlowers{1, 0};
constexpr EventNumbers kBought{2}; ///< By `index`.
constexpr EventNumbers kTimes{3};  ///< How often, in the same order.

} // namespace FloristProgress

int64_t TimesBought(const EventFloristTable& offer, const EventApiData& progress);
bool CanBuy(const EventFloristTable& offer, const EventApiData& progress);

/// It refuses, and changes nothing, if the event is over or the player can't buy this.
bool OnFloristBuyMessage(const struct EventFloristMsg& message);
struct EventFloristMsg {
    RowRef<EventFloristTable> table;

    static constexpr auto kHandler = OnFloristBuyMessage;
};

} // namespace game
