#pragma once

#include "game/protocol/LimitedEvent.h"
#include "game/save/events/EventProgress.h"

namespace game {

/// What an event gives for playing stages: each day a few tickets, one after the other, each for having gathered more.
struct TicketRules {
    LimitedEvent kind{};
    EventNumber gathered;        ///< Today.
    EventNumber taken;           ///< Today.
    EventNumber inHand;          ///< Dice or spins; each ticket is one, whatever `shown` says.
    std::span<const int> needed; ///< Rising, a number for each ticket.
    std::span<const int> shown;
};

/// Whether the day has another ticket, earned or not.
bool HasMoreTickets(const TicketRules& rules, const EventApiData& progress);
/// Whether the next ticket is earned.
bool IsTicketReady(const TicketRules& rules, const EventApiData& progress);
/// The command's part: false, without any change, if no ticket is ready or the event is over.
bool TakeTicket(const TicketRules& rules);

} // namespace game
