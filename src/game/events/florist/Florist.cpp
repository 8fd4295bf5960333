/*
 * Keeps the flower market's accounts in the event's progress: won stages add flowers, and a
 * purchase takes some away and counts against the offer's limit. Purchases are stored as two
 * parallel lists, the offers' indices and their counts, which PlaceOf joins by position. CanBuy is
 * the one rule that both HasNews and the message handler apply.
 */
#include "game/events/florist/Florist.h"

#include "game/events/EventRewards.h"
#include "game/events/florist/UIEventFloristPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EventRows.h"

namespace game {

using namespace FloristProgress;

namespace {

bool HasNews(const EventApiData& progress) {
    return std::ranges::any_of(TableStore::Rows<EventFloristTable>(),
                               [&](const auto& offer) { return CanBuy(*offer, progress); });
}

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::Yes) kFlowers.Add(progress, QuestManager::Instance()->GetFloristCount());
}

/// Behind the last one if it was never bought.
size_t PlaceOf(const EventFloristTable& offer, const EventApiData& progress) {
    // With {5, 2} bought, offer 2 has place 1, and offer 9 gets 2, the size of the list.
    const std::span<const int64_t> bought = kBought.Of(progress);
    return std::ranges::find(bought, offer.index) - bought.begin();
}

} // namespace

const EventKind kFlorist{.kind = LimitedEvent::FLORIST,
                         .atlas = "event_florist",
                         .openPopup = UIEventBasePopup::Open<UIEventFloristPopup>,
                         .hasNews = HasNews,
                         .onStageEnd = OnStageEnd};

int64_t TimesBought(const EventFloristTable& offer, const EventApiData& progress) {
    return GetEventValue(progress, kTimes.list, PlaceOf(offer, progress));
}

bool CanBuy(const EventFloristTable& offer, const EventApiData& progress) {
    return TimesBought(offer, progress) < offer.limitCount && kFlowers.Of(progress) >= offer.price;
}

bool OnFloristBuyMessage(const EventFloristMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::FLORIST);
    // All tests come before the first write, so a refusal leaves nothing to undo.
    if (!progress || !message.table || !CanBuy(*message.table, *progress)) return false;
    const EventFloristTable& offer = *message.table;

    // It must be found before the index is added: for a first purchase it equals the old size,
    // which is also how the next line recognises one.
    const size_t place = PlaceOf(offer, *progress);
    if (place == kBought.Of(*progress).size()) kBought.Add(*progress, offer.index);
    const std::span<const int64_t> before = kTimes.Of(*progress);
    std::vector<int64_t> times(before.begin(), before.end());
    // The counts can be the shorter list, so they are filled up with zeros as far as the place:
    // {3} and place 1 give {3, 0}, and then {3, 1}. The list never gets shorter here.
    times.resize(std::max(times.size(), place + 1));
    ++times[place];
    SetEventFirstArryValueList(*progress, kTimes.list, std::move(times));
    kFlowers.Add(*progress, -offer.price);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, offer.itemId, offer.itemCount);
    return true;
}

} // namespace game
