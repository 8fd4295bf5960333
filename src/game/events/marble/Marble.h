#pragma once

#include "game/events/EventKinds.h"
#include "game/events/tickets/Tickets.h"
#include "game/tables/TableStore.h"

namespace game {

template <class Row> struct EventMilestones;
struct EventMarble;
struct EventMarbleBoard;

// Dice trail: a die sends the piece along a ring of cells, and the player gets what lies where it rests. Each day
// begins with one die, and missiles that fly in stages earn more.

extern const EventKind kMarble;

namespace MarbleProgress {

constexpr EventNumber kCell{1, 0}; ///< The `index` of where the piece stands; 0 before the first throw.
constexpr EventNumber kMissilesToday{1, 1};
constexpr EventNumber kTicketsTakenToday{1, 2};
constexpr EventNumber kDiceLeft{1, 3};
constexpr EventNumber kThrows{1, 4};
constexpr EventNumbers kRewardsTaken{2}; ///< By `requireCount`.
// `last` counts the laps.

} // namespace MarbleProgress

TicketRules MarbleTickets();
/// The cells, from the start on.
RowList<EventMarbleBoard> MarbleBoard();
/// Where on the board the piece stands.
int MarblePosition(const RowList<EventMarbleBoard>& board, const EventApiData& progress);
/// The rewards for many laps.
extern const EventMilestones<EventMarble> kMarbleRewards;

// Each command refuses, and changes nothing, if the event is over or what it asks for isn't earned.

bool OnEventMarbleMessage(const struct EventMarbleMsg& message);
/// Pays a die for what lies at the end of this throw.
struct EventMarbleMsg {
    int16_t move = 0; ///< From 1 to 6.

    static constexpr auto kHandler = OnEventMarbleMessage;
};

bool OnEventMarbleRewardMessage(const struct EventMarbleRewardMsg& message);
struct EventMarbleRewardMsg {
    RowRef<EventMarble> table;

    static constexpr auto kHandler = OnEventMarbleRewardMessage;
};

bool OnEventMarbleAddMessage(const struct EventMarbleAddMsg& message);
/// Takes the next ticket of today.
struct EventMarbleAddMsg {
    int16_t dice = 0; ///< Its number, from 1.

    static constexpr auto kHandler = OnEventMarbleAddMessage;
};

} // namespace game
