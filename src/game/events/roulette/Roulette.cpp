/*
 * Keeps the rules of the wheel: finished stages count toward tickets, and a spin in hand is
 * exchanged for a prize and a step toward the milestone rewards. All numbers live in the saved
 * progress of the event, and RouletteTickets tells the shared ticket code which of them to use.
 * The spin message already names its prize, so the handler draws nothing and only pays it out.
 */
#include "game/events/roulette/Roulette.h"

#include "game/events/EventMilestones.h"
#include "game/events/roulette/UIEventRoulettePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

using namespace RouletteProgress;

// Built at each call, so it takes the settings as they are at that moment.
TicketRules RouletteTickets() {
    return {.kind = LimitedEvent::ROULETTE,
            .gathered = kStagesToday,
            .taken = kTicketsTakenToday,
            .inHand = kSpinsLeft,
            .needed = Settings().eRouletteRequire,
            .shown = Settings().eRouletteProvision};
}

namespace {

bool HasNews(const EventApiData& progress) {
    return kSpinsLeft.Of(progress) > 0 || kRouletteRewards.IsAnyReady(progress) ||
           IsTicketReady(RouletteTickets(), progress);
}

// A lost stage counts as much as a won one, so the result is ignored.
void OnStageEnd(EventApiData& progress, StageSuccess /*success*/) {
    kStagesToday.Add(progress, 1);
}

} // namespace

const EventKind kRoulette{.kind = LimitedEvent::ROULETTE,
                          .atlas = "event_roulette",
                          .openPopup = UIEventBasePopup::Open<UIEventRoulettePopup>,
                          .hasNews = HasNews,
                          .onStageEnd = OnStageEnd};

// A claimed reward is remembered by its required count, so two rows must not share one.
const EventMilestones<EventRouletteTable> kRouletteRewards{
    .kind = LimitedEvent::ROULETTE,
    .count = [](const EventApiData& progress) { return kSpins.Of(progress); },
    .taken = kRewardsTaken,
    .takenBy = &EventRouletteTable::requireCount};

bool OnEventRoulettMessage(const EventRouletteMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::ROULETTE);
    if (!progress || !message.table || kSpinsLeft.Of(*progress) < 1) return false;
    // One number falls while the other only rises: 2 spins left and 7 made become 1 and 8. The
    // refusals come before this, so a refused spin changes neither.
    kSpinsLeft.Add(*progress, -1);
    kSpins.Add(*progress, 1);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count);
    return true;
}

bool OnEventRoulettRewardMessage(const EventRouletteRewardMsg& message) {
    return kRouletteRewards.Take(message.table);
}

bool OnEventRoulettAddMessage(const EventRouletteAddMsg& /*message*/) {
    return TakeTicket(RouletteTickets());
}

} // namespace game
