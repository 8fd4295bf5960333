#include "game/events/waffle/Waffle.h"

#include "game/events/EventRewards.h"
#include "game/events/waffle/UIEventWafflePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {

using namespace WaffleProgress;

namespace {

UIEventBasePopup* OpenPopup() {
    return UIManager::Instance()->OpenModalWindow<UIEventWafflePopup>();
}

bool IsRewardReady(const EventWaffleTable& reward, const EventApiData& progress) {
    return kDraws.Of(progress) >= reward.requireCount && !kRewardsTaken.Hold(progress, reward.index);
}

bool HasNews(const EventMasterData& /*master*/, const EventApiData& progress) {
    const auto canPay = [&](const auto& plate) { return kWaffles.Of(progress) >= plate->gachaPrice; };
    const auto isReady = [&](const auto& reward) { return IsRewardReady(*reward, progress); };
    return std::ranges::any_of(TableStore::Rows<EventWaffleGachaTable>(), canPay) ||
           std::ranges::any_of(TableStore::Rows<EventWaffleTable>(), isReady);
}

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::Yes) kWaffles.Add(progress, QuestManager::Instance()->GetWaffleCount());
}

} // namespace

const EventKind kWaffle{.kind = LimitedEvent::WAFFLE,
                        .atlas = "event_waffle",
                        .openPopup = OpenPopup,
                        .hasNews = HasNews,
                        .onStageEnd = OnStageEnd};

RowList<EventWaffleGachaTable> WafflePlates() {
    return SortedBy(&EventWaffleGachaTable::index);
}

RowList<EventWaffleTable> WaffleRewards() {
    return SortedBy(&EventWaffleTable::index);
}

bool OnEventWaffleGachaMessage(const EventWaffleGachaMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::WAFFLE);
    const auto& [plate, prize] = message;
    if (!progress || !plate || !prize || prize->type != plate->index) return false;
    if (kWaffles.Of(*progress) < plate->gachaPrice) return false;
    kWaffles.Add(*progress, -plate->gachaPrice);
    kDraws.Add(*progress, 1);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, prize->itemId, prize->count, TellAnalytics::No);
    return true;
}

bool OnEventWaffleRewardMessage(const EventWaffleRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::WAFFLE);
    if (!progress || !message.table || !IsRewardReady(*message.table, *progress)) return false;
    kRewardsTaken.Add(*progress, message.table->index);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->rewardId, message.table->rewardCount, TellAnalytics::No);
    return true;
}

} // namespace game
