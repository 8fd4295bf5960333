/*
 * Counts bombs from won stages and trades them for cannon shots. The price rises with the number
 * of shots fired, and the badge, the popup and the handler all rely on CanShoot.
 */
#include "game/events/bomb/Bomb.h"

#include "game/events/EventRewards.h"
#include "game/events/bomb/UIEventBombPopup.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/TownRows.h"

namespace game {

using namespace BombProgress;

// With 5 per shot, the first costs 5, the second 10 and the twentieth 100.
int64_t BombsForShot(int perShot, const EventApiData& progress) {
    return perShot * (kShots.Of(progress) + 1);
}

bool CanShoot(int perShot, const EventApiData& progress) {
    // Without the first test, a parameter of 0 would make each shot free.
    return perShot > 0 && kShots.Of(progress) < kMostShots && kBombs.Of(progress) >= BombsForShot(perShot, progress);
}

namespace {

bool HasNews(const EventApiData& progress) {
    return CanShoot(CachingManager::Instance()->GetEventFirstParam(LimitedEvent::BOMB), progress);
}

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::Yes) kBombs.Add(progress, QuestManager::Instance()->GetBlockData(kCountedBomb));
}

} // namespace

const EventKind kBomb{.kind = LimitedEvent::BOMB,
                      .atlas = "event_bomb",
                      .openPopup = UIEventBasePopup::Open<UIEventBombPopup>,
                      .hasNews = HasNews,
                      .onStageEnd = OnStageEnd};

bool OnEventBombMessage(const EventBombMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::BOMB);
    const int perShot = save.GetEventFirstParam(LimitedEvent::BOMB);
    if (!progress || !message.table || !CanShoot(perShot, *progress)) return false;

    // Paid before the shot is counted, since the price depends on that count: after two shots at 5
    // per shot this takes 15, but in the other order it would take 20.
    kBombs.Add(*progress, -BombsForShot(perShot, *progress));
    kShots.Add(*progress, 1);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->typeItem, message.table->valueItem);
    UIEvent::Invoke<EventGoodsChange>();
    return true;
}

} // namespace game
