/*
 * Works out from two saved values, the last level opened and the time of the next cookie, whether
 * there is a cookie to crack, a wait or nothing more. DrawFortune picks a prize for the next level
 * and leaves the progress as it is; the message handler checks the state again before it books the
 * level and grants the prize. The number of levels opened is also the place of the next in the
 * sorted list, so the indices must run from 1001 without gaps.
 */
#include "game/events/fortune/Fortune.h"

#include "game/events/EventRewards.h"
#include "game/events/fortune/UIEventFortunePopup.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

using namespace FortuneProgress;

namespace {

constexpr int kBeforeFirstLevel = 1000;

bool HasNews(const EventApiData& progress) {
    return FortuneStateOf(progress) == FortuneState::Cookie;
}

} // namespace

const EventKind kFortune{.kind = LimitedEvent::FORTUNE,
                         .atlas = "event_fortune",
                         .openPopup = UIEventBasePopup::Open<UIEventFortunePopup>,
                         .hasNews = HasNews};

RowList<EventFortuneTable> FortuneLevels() {
    return SortedBy(&EventFortuneTable::index);
}

int FortuneLevelNumber(const EventFortuneTable& level) {
    return level.index - kBeforeFirstLevel;
}

int FortuneLevelsOpened(const EventApiData& progress) {
    // A `last` of 1002 means two levels opened; anything up to 1000, such as 0, means none.
    return std::max(0, progress.last - kBeforeFirstLevel);
}

FortuneState FortuneStateOf(const EventApiData& progress) {
    // This comes before the wait, since the last cookie also sets a time for a next one, which
    // doesn't exist.
    if (FortuneLevelsOpened(progress) >= TableStore::Rows<EventFortuneTable>().Count()) return FortuneState::SoldOut;
    return SecondsToNextFortune(progress) > 0 ? FortuneState::Delivery : FortuneState::Cookie;
}

int64_t SecondsToNextFortune(const EventApiData& progress) {
    const int longest = CachingManager::Instance()->GetEventFirstParam(LimitedEvent::FORTUNE);
    return TimeManager::Instance()->SecondsLeft(kNextComesAt.Of(progress), longest);
}

RowRef<GachaTable> DrawFortune(int64_t eventId) {
    const EventApiData* progress = GetTodaysEventData(eventId);
    if (!progress || FortuneStateOf(*progress) != FortuneState::Cookie) return nullptr;
    // In the Cookie state fewer levels are opened than there are, so this place is within the
    // list.
    return GameTableManager::Instance()->GetRandomGacha(FortuneLevels()[FortuneLevelsOpened(*progress)]->gachaType);
}

bool OnEventFortuneMessage(const EventFortuneMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = GetTodaysEventData(message.eventId);
    if (!progress || !message.table || FortuneStateOf(*progress) != FortuneState::Cookie) return false;
    const EventFortuneTable& level = *FortuneLevels()[FortuneLevelsOpened(*progress)];
    // A prize that was drawn for one level can't be booked on another with a different gacha.
    if (message.table->type != level.gachaType) return false;
    progress->last = level.index;
    kNextComesAt.Set(*progress, TimeManager::Now() + save.GetEventFirstParam(LimitedEvent::FORTUNE));
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count);
    return true;
}

} // namespace game
