/*
 * Prepares samples of the limited-event popups. The openers for a limited event start it through
 * StartEvent, write progress into the record which that returns by reference, and only then open
 * the popup. The run event also has a final stage set in the save beforehand. The reward popup
 * needs no running event and is opened straight from the table.
 */
#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/events/EventKinds.h"
#include "game/events/roulette/UIEventRouletteTicketPopup.h"
#include "game/save/CachingManager.h"
#include "game/ui/rewards/UIEventRewardPopup.h"

namespace gallery {
namespace {

using namespace game;

EventApiData& BeginRoulette() {
    EventApiData& progress = StartEvent(LimitedEvent::ROULETTE);
    // Entry 0 stays as StartEvent made it; it is copied into the new list before the old one is
    // replaced.
    progress.data = {progress.data[0], {6, 1, 2, 12}, {5}};
    return progress;
}

void OpenRoulette() {
    BeginRoulette();
    OpenEventPopup(LimitedEvent::ROULETTE);
}

void OpenSpentRoulette() {
    EventApiData& progress = StartEvent(LimitedEvent::ROULETTE);
    // Next to BeginRoulette, the second list has 0 instead of 2 at index 2, and the third has
    // three values instead of one.
    progress.data = {progress.data[0], {9, 3, 0, 21}, {5, 12, 20}};
    OpenEventPopup(LimitedEvent::ROULETTE);
}

void OpenRouletteTickets() {
    BeginRoulette();
    Open<UIEventRouletteTicketPopup>()->SetTicketCallBack({});
}

void OpenRun() {
    CachingManager::Instance()->SetFinalStage(CachingManager::ConvertStageIndex(62));
    // Only the second list is overwritten, so StartEvent must already have made at least two.
    StartEvent(LimitedEvent::RUN).data[1] = {0, 1, 2};
    OpenEventPopup(LimitedEvent::RUN);
}

void OpenFinishedRun() {
    CachingManager::Instance()->SetFinalStage(CachingManager::ConvertStageIndex(99));
    StartEvent(LimitedEvent::RUN).data[1] = {0, 1, 2, 3, 4, 5};
    OpenEventPopup(LimitedEvent::RUN);
}

void OpenBomb() {
    // Here the whole data is replaced, and nothing of what StartEvent put there remains.
    StartEvent(LimitedEvent::BOMB, 2).data = {{8}, {2}};
    OpenEventPopup(LimitedEvent::BOMB);
}

void OpenBooster() {
    StartEvent(LimitedEvent::BOOSTER).last = 2;
    OpenEventPopup(LimitedEvent::BOOSTER);
}

// clang-format off
const WindowSamples kSamples("Events", {
    {"UIEventRoulettePopup", "", BackKey::Closes, OpenRoulette},
    {"UIEventRoulettePopup", "spent", BackKey::Closes, OpenSpentRoulette},
    {"UIEventRouletteTicketPopup", "", BackKey::Closes, OpenRouletteTickets},
    {"UIEventRunPopup", "", BackKey::Closes, OpenRun},
    {"UIEventRunPopup", "finished", BackKey::Closes, OpenFinishedRun},
    {"UIEventBombPopup", "", BackKey::Closes, OpenBomb},
    {"UIEventBoosterPopup", "", BackKey::Closes, OpenBooster},
    {"UIEventRewardPopup", "", BackKey::Closes, [] { UIEventRewardPopup::Open(6, 5, UIEventRewardPopup::kUntilTapped); }},
});
// clang-format on

} // namespace
} // namespace gallery
