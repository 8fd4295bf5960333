#include "game/events/tickets/Tickets.h"

#include "game/save/CachingManager.h"

namespace game {

bool IsTicketReady(const TicketRules& rules, const EventApiData& progress) {
    const int64_t next = rules.taken.Of(progress);
    return next < std::ssize(rules.needed) && rules.gathered.Of(progress) >= rules.needed[next];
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
