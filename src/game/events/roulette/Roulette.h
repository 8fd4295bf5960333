#pragma once

#include "game/events/EventKinds.h"
#include "game/events/tickets/Tickets.h"
#include "game/tables/RowRef.h"

namespace game {

template <class Row> struct EventMilestones;
struct EventRouletteTable;
struct GachaTable;

// The lucky wheel. A spin costs a ticket and draws a prize; so many spins bring a reward of their own. Each day gives a
// ticket, and more are earned by playing stages.

extern const EventKind kRoulette;
/// The prizes on the wheel, as they follow each other clockwise.
constexpr int kRouletteGacha = 1002;

namespace RouletteProgress {

constexpr EventNumber kStagesToday{1, 0};
constexpr EventNumber kTicketsTakenToday{1, 1};
constexpr EventNumber kSpinsLeft{1, 2};
constexpr EventNumber kSpins{1, 3};
constexpr EventNumbers kRewardsTaken{2}; ///< By `requireCount`.

} // namespace RouletteProgress

TicketRules RouletteTickets();
/// The rewards for many spins.
extern const EventMilestones<EventRouletteTable> kRouletteRewards;

// Each command refuses, and changes nothing, if the event is over or what it asks for isn't earned.

bool OnEventRoulettMessage(const struct EventRouletteMsg& message);
/// Pays a ticket for this prize.
struct EventRouletteMsg {
    RowRef<GachaTable> table;

    static constexpr auto kHandler = OnEventRoulettMessage;
};

bool OnEventRoulettRewardMessage(const struct EventRouletteRewardMsg& message);
struct EventRouletteRewardMsg {
    RowRef<EventRouletteTable> table;

    static constexpr auto kHandler = OnEventRoulettRewardMessage;
};

bool OnEventRoulettAddMessage(const struct EventRouletteAddMsg& message);
/// Takes the next ticket of today.
struct EventRouletteAddMsg {
    int16_t roulette = 0; ///< Its number, from 1.

    static constexpr auto kHandler = OnEventRoulettAddMessage;
};

} // namespace game
