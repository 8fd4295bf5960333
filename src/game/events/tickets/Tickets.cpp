/*
 * Judges and takes an event's daily tickets from its rules and saved progress; the number taken so
 * far is also the place of the next ticket.
 */
#include "game/events/tickets/Tickets.h"

#include "game/save/CachingManager.h"

namespace game {

bool HasMoreTickets(const TicketRules& rules, const EventApiData& progress) {
    return rules.taken.Of(progress) < std::min(std::ssize(rules.needed), std::ssize(rules.shown));
}

bool IsTicketReady(const TicketRules& rules, const EventApiData& progress) {
    // HasMoreTickets comes first to keep the place within `needed`: with three tickets, all taken,
    // needed[3] isn't read.
    return HasMoreTickets(rules, progress) && rules.gathered.Of(progress) >= rules.needed[rules.taken.Of(progress)];
}

bool TakeTicket(const TicketRules& rules) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(rules.kind);
    if (!progress || !IsTicketReady(rules, *progress)) return false;
    rules.taken.Add(*progress, 1);
    rules.inHand.Add(*progress, 1);
    save.SetEventData(*progress);
    return true;
}

} // namespace game
