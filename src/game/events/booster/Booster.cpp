/*
 * Keeps the winning streak in the progress's `last`: a won stage raises it, another result or
 * giving up sets it to 0, and BoosterStep reads it.
 */
#include "game/events/booster/Booster.h"

#include "game/events/booster/UIEventBoosterPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"

namespace game {
namespace {

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    // With a maximum of 3, wins lead from 2 to 3 and then stay there; a loss drops straight to 0,
    // not by one step.
    progress.last = success == StageSuccess::Yes ? std::min(progress.last + 1, Settings().eBoosterMax) : 0;
}

} // namespace

const EventKind kBooster{.kind = LimitedEvent::BOOSTER,
                         .atlas = "event_booster",
                         .openPopup = UIEventBasePopup::Open<UIEventBoosterPopup>,
                         .hasNews = nullptr,
                         .onStageEnd = OnStageEnd};

int BoosterStep() {
    const EventApiData* progress = CachingManager::Instance()->GetTodaysEventData(LimitedEvent::BOOSTER);
    return progress ? progress->last : 0;
}

void EndBoosterStreak() {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::BOOSTER);
    if (!progress) return;
    progress->last = 0;
    save.SetEventData(*progress);
}

} // namespace game
