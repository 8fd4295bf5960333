/*
 * Holds the rules of the waffle event. Won stages add waffles, a draw turns them into a prize and
 * raises the number of draws, and that number is what the milestone rewards are measured by. The
 * popup sends its draws and claims to the two message handlers below.
 */
#include "game/events/waffle/Waffle.h"

#include "game/events/EventMilestones.h"
#include "game/events/waffle/UIEventWafflePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

using namespace WaffleProgress;

namespace {

// Eight waffles are news if one plate costs 5, even if another costs 10; a reward that is ready is
// news by itself.
bool HasNews(const EventApiData& progress) {
    const auto canPay = [&](const auto& plate) { return kWaffles.Of(progress) >= plate->gachaPrice; };
    return std::ranges::any_of(TableStore::Rows<EventWaffleGachaTable>(), canPay) ||
           kWaffleRewards.IsAnyReady(progress);
}

// Only changes the progress it is given; unlike a draw, it does not pass it to the save itself.
void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::Yes) kWaffles.Add(progress, QuestManager::Instance()->GetWaffleCount());
}

} // namespace

const EventKind kWaffle{.kind = LimitedEvent::WAFFLE,
                        .atlas = "event_waffle",
                        .openPopup = UIEventBasePopup::Open<UIEventWafflePopup>,
                        .hasNews = HasNews,
                        .onStageEnd = OnStageEnd};

const EventMilestones<EventWaffleTable> kWaffleRewards{
    .kind = LimitedEvent::WAFFLE,
    .count = [](const EventApiData& progress) { return kDraws.Of(progress); },
    .taken = kRewardsTaken,
    .takenBy = &EventWaffleTable::index,
    .tell = TellAnalytics::No};

RowList<EventWaffleGachaTable> WafflePlates() {
    return SortedBy(&EventWaffleGachaTable::index);
}

bool OnEventWaffleGachaMessage(const EventWaffleGachaMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::WAFFLE);
    const auto& [plate, prize] = message;
    // The prize must belong to the plate, or one from another group could be had at this plate's
    // price. These checks come before the first change, so a refusal leaves waffles and draws
    // alone.
    if (!progress || !plate || !prize || prize->type != plate->index) return false;
    if (kWaffles.Of(*progress) < plate->gachaPrice) return false;
    // With 12 waffles and a price of 5, 7 are left and the draws rise by one.
    kWaffles.Add(*progress, -plate->gachaPrice);
    kDraws.Add(*progress, 1);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, prize->itemId, prize->count, TellAnalytics::No);
    return true;
}

bool OnEventWaffleRewardMessage(const EventWaffleRewardMsg& message) {
    return kWaffleRewards.Take(message.table);
}

} // namespace game
