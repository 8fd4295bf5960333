/*
 * Registers samples of the event windows, most of them with an event already under way. The
 * helpers call StartEvent, overwrite parts of the progress it returns, and then open the window.
 * That order matters, since the progress has to be in place when the window opens.
 */
#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/events/EventKinds.h"
#include "game/events/magicpot/UIEventMagicpotGachaWindow.h"
#include "game/events/marble/UIEventMarbleDiceTicketPopup.h"
#include "game/events/treasure/spare/UITreasureRewardPopup.h"

namespace gallery {
namespace {

using namespace game;

// Shared by the board and the ticket popup, so that both show the same state of play.
EventApiData& BeginMarble() {
    EventApiData& progress = StartEvent(LimitedEvent::MARBLE);
    // Keeps the first group as StartEvent made it and replaces the rest. The new list copies that
    // group before the assignment discards the old data.
    progress.data = {progress.data[0], {1006, 12, 1, 2, 14}, {1}};
    progress.last = 3;
    return progress;
}

void OpenMarble() {
    BeginMarble();
    OpenEventPopup(LimitedEvent::MARBLE);
}

void OpenMarbleTickets() {
    BeginMarble();
    Open<UIEventMarbleDiceTicketPopup>()->SetTicketCallBack({});
}

void OpenMagicpot() {
    EventApiData& progress = StartEvent(LimitedEvent::MAGICPOT);
    progress.data = {progress.data[0], {120}, {420, 1, 1}};
    OpenEventPopup(LimitedEvent::MAGICPOT);
}

void OpenNightshift() {
    EventApiData& progress = StartEvent(LimitedEvent::NIGHTSHIFT);
    // Here just the first number of the first group is kept; the second is set to 7.
    progress.data = {{progress.data[0][0], 7}, {}, {80, 96, 5}, {101}};
    progress.last = 10001;
    OpenEventPopup(LimitedEvent::NIGHTSHIFT);
}

void OpenNightshiftAllLit() {
    EventApiData& progress = StartEvent(LimitedEvent::NIGHTSHIFT);
    // Same layout as in OpenNightshift, with other numbers for the finished state.
    progress.data = {{progress.data[0][0], 9}, {1}, {80, 80, 8}, {101, 105, 206}};
    progress.last = 10001;
    OpenEventPopup(LimitedEvent::NIGHTSHIFT);
}

void OpenTreasure() {
    EventApiData& progress = StartEvent(LimitedEvent::TREASURE);
    // Sets single groups and leaves the others alone, so StartEvent must have made at least four.
    progress.data[2] = {50, 45, 90, 12, 8};
    progress.data[3] = {101};
    OpenEventPopup(LimitedEvent::TREASURE);
}

// clang-format off
const WindowSamples kSamples("EventBoards", {
    {"UIEventMarblePopup", "", BackKey::Closes, OpenMarble},
    {"UIEventMarbleDiceTicketPopup", "", BackKey::Closes, OpenMarbleTickets},
    {"UIEventMagicpotPopup", "", BackKey::Closes, OpenMagicpot},
    {"UIEventMagicpotGachaWindow", "", BackKey::Closes, [] { Open<UIEventMagicpotGachaWindow>(); }},
    {"UIEventNightShiftPopup", "", BackKey::Closes, OpenNightshift},
    {"UIEventNightShiftPopup", "all lanterns lit", BackKey::Closes, OpenNightshiftAllLit},
    {"UIEventTreasurePopup", "", BackKey::Closes, OpenTreasure},
    {"UITreasureRewardPopup", "", BackKey::Closes, [] { Open<UITreasureRewardPopup>()->SetItemInfo(6, 3); }},
});
// clang-format on

} // namespace
} // namespace gallery
