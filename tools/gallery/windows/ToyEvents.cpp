/*
 * Shows the popups of the toy events at chosen points of their progress. StartEvent starts an
 * event and returns its progress by reference; the functions here write into it and only then call
 * OpenEventPopup, which is told nothing but the kind of event. The reward popups are opened
 * directly. Most events keep their state in last and in the lists of data, so variants of one
 * popup differ only in those values.
 */
#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/events/EventKinds.h"
#include "game/events/capsule/UIEventCapsuleRewardPopup.h"
#include "game/events/fortune/UIEventFortuneRewardPopup.h"
#include "game/events/wake/UIEventWakeRewardPopup.h"
#include "game/events/wake/Wake.h"
#include "game/frame/TimeManager.h"

namespace gallery {
namespace {

using namespace game;

EventApiData& BeginCapsules() {
    EventApiData& progress = StartEvent(LimitedEvent::CAPSULE);
    // The first list is kept from StartEvent and the rest replaced. The new lists are built, with
    // a copy of data[0], before the old ones are dropped.
    progress.data = {progress.data[0], {3, 1, 1}, {1003, 1006}};
    return progress;
}

void OpenCapsules() {
    BeginCapsules();
    OpenEventPopup(LimitedEvent::CAPSULE);
}

void OpenEmptyCapsules() {
    EventApiData& progress = BeginCapsules();
    // Starts from the same event and overwrites its lists: the counts rise from 3, 1, 1 to 9, 3, 3
    // and all six ids from 1001 to 1006 are listed instead of two.
    progress.data = {progress.data[0], {9, 3, 3}, {1001, 1002, 1003, 1004, 1005, 1006}};
    OpenEventPopup(LimitedEvent::CAPSULE);
}

void OpenFlorist() {
    EventApiData& progress = StartEvent(LimitedEvent::FLORIST, 1);
    progress.data = {progress.data[0], {74}, {2, 4}, {2, 1}};
    OpenEventPopup(LimitedEvent::FLORIST);
}

void OpenFortune() {
    EventApiData& progress = StartEvent(LimitedEvent::FORTUNE, 600);
    progress.last = 1001;
    OpenEventPopup(LimitedEvent::FORTUNE);
}

void OpenFortuneWaiting() {
    EventApiData& progress = StartEvent(LimitedEvent::FORTUNE, 600);
    progress.last = 1002;
    // Sets a time 580 ahead of the device clock, so the wait has only just begun when the popup
    // opens. The other lists stay as StartEvent left them.
    progress.data[1] = {TimeManager::DeviceTime() + 580};
    OpenEventPopup(LimitedEvent::FORTUNE);
}

void OpenFortuneSoldOut() {
    StartEvent(LimitedEvent::FORTUNE, 600).last = 1003;
    OpenEventPopup(LimitedEvent::FORTUNE);
}

void OpenWaffles() {
    EventApiData& progress = StartEvent(LimitedEvent::WAFFLE);
    progress.data = {progress.data[0], {28}, {4}, {}};
    OpenEventPopup(LimitedEvent::WAFFLE);
}

void OpenClock() {
    EventApiData& progress = StartEvent(LimitedEvent::WAKE);
    progress.last = 7;
    progress.data[2] = {3};
    // The whole list of missions is replaced before the popup opens, so nothing from an earlier
    // run is left in it.
    WakeMissions::Instance()->all = {{1, 3, true}, {2, 3}, {3, 1}, {4, 0}, {5, 0}};
    OpenEventPopup(LimitedEvent::WAKE);
}

// clang-format off
const WindowSamples kSamples("ToyEvents", {
    {"UIEventCapsulePopup", "", BackKey::Closes, OpenCapsules},
    {"UIEventCapsulePopup", "sold out", BackKey::Closes, OpenEmptyCapsules},
    {"UIEventCapsuleRewardPopup", "", BackKey::Closes, [] { Open<UIEventCapsuleRewardPopup>()->SetItemInfo(BeginCapsules()); }},
    {"UIEventFloristPopup", "", BackKey::Closes, OpenFlorist, 1.5f},
    {"UIEventFortunePopup", "", BackKey::Closes, OpenFortune, 1},
    {"UIEventFortunePopup", "waiting", BackKey::Closes, OpenFortuneWaiting},
    {"UIEventFortunePopup", "sold out", BackKey::Closes, OpenFortuneSoldOut},
    {"UIEventFortuneRewardPopup", "", BackKey::Closes, [] { UIEventFortuneRewardPopup::Open(1002, 1); }, 1.5f},
    {"UIEventWafflePopup", "", BackKey::Closes, OpenWaffles},
    {"UIEventWakePopup", "", BackKey::Closes, OpenClock},
    {"UIEventWakeRewardPopup", "", BackKey::Closes, [] { Open<UIEventWakeRewardPopup>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
