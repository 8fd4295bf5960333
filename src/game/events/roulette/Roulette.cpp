#include "game/events/roulette/Roulette.h"

#include "game/events/EventRewards.h"
#include "game/events/roulette/UIEventRoulettePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {

using namespace RouletteProgress;

TicketRules RouletteTickets() {
    return {.kind = LimitedEvent::ROULETTE,
            .gathered = kStagesToday,
            .taken = kTicketsTakenToday,
            .inHand = kSpinsLeft,
            .needed = Settings().eRouletteRequire,
            .shown = Settings().eRouletteProvision};
}

RowList<EventRouletteTable> RouletteRewards() {
    return SortedBy(&EventRouletteTable::index);
}

bool IsRouletteRewardReady(const EventRouletteTable& reward, const EventApiData& progress) {
    return kSpins.Of(progress) >= reward.requireCount && !kRewardsTaken.Hold(progress, reward.requireCount);
}

namespace {

UIEventBasePopup* OpenPopup() {
    return UIManager::Instance()->OpenModalWindow<UIEventRoulettePopup>();
}

bool HasNews(const EventMasterData& /*master*/, const EventApiData& progress) {
    const auto isReady = [&](const auto& reward) { return IsRouletteRewardReady(*reward, progress); };
    return kSpinsLeft.Of(progress) > 0 || std::ranges::any_of(TableStore::Rows<EventRouletteTable>(), isReady) ||
           IsTicketReady(RouletteTickets(), progress);
}

void OnStageEnd(EventApiData& progress, StageSuccess /*success*/) {
    kStagesToday.Add(progress, 1);
}

} // namespace

const EventKind kRoulette{.kind = LimitedEvent::ROULETTE,
                          .atlas = "event_roulette",
                          .openPopup = OpenPopup,
                          .hasNews = HasNews,
                          .onStageEnd = OnStageEnd};

bool OnEventRoulettMessage(const EventRouletteMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::ROULETTE);
    if (!progress || !message.table || kSpinsLeft.Of(*progress) < 1) return false;
    kSpinsLeft.Add(*progress, -1);
    kSpins.Add(*progress, 1);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count);
    return true;
}

bool OnEventRoulettRewardMessage(const EventRouletteRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::ROULETTE);
    if (!progress || !message.table || !IsRouletteRewardReady(*message.table, *progress)) return false;
    kRewardsTaken.Add(*progress, message.table->requireCount);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->rewardId, message.table->rewardCount);
    return true;
}

bool OnEventRoulettAddMessage(const EventRouletteAddMsg& /*message*/) {
    return TakeTicket(RouletteTickets());
}

} // namespace game
