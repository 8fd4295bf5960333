#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"

namespace game {

template <class Row> struct EventMilestones;
struct EventWaffleGachaTable;
struct EventWaffleTable;
struct GachaTable;

// Waffle day. Won stages bring waffles. They pay for draws from one plate or another, and so many draws bring a reward
// of their own. All of it lasts as long as the event.

extern const EventKind kWaffle;

namespace WaffleProgress {

constexpr EventNumber kWaffles{1, 0};
constexpr EventNumber kDraws{2, 0};
constexpr EventNumbers kRewardsTaken{3}; ///< By `index`.

} // namespace WaffleProgress

/// What one can draw from; the `index` of each is its group of prizes.
RowList<EventWaffleGachaTable> WafflePlates();
/// The rewards for many draws.
extern const EventMilestones<EventWaffleTable> kWaffleRewards;

// Each command refuses, and changes nothing, if the event is over or what it asks for isn't earned.

bool OnEventWaffleGachaMessage(const struct EventWaffleGachaMsg& message);
struct EventWaffleGachaMsg {
    RowRef<EventWaffleGachaTable> table;
    RowRef<GachaTable> prize; ///< One from that plate.

    static constexpr auto kHandler = OnEventWaffleGachaMessage;
};

bool OnEventWaffleRewardMessage(const struct EventWaffleRewardMsg& message);
struct EventWaffleRewardMsg {
    RowRef<EventWaffleTable> table;

    static constexpr auto kHandler = OnEventWaffleRewardMessage;
};

} // namespace game
