#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/events/EventKinds.h"
#include "game/events/roulette/UIEventRouletteTicketPopup.h"
#include "game/ui/rewards/UIEventRewardPopup.h"

namespace gallery {
namespace {

using namespace game;

EventApiData& BeginRoulette() {
    EventApiData& progress = StartEvent(LimitedEvent::ROULETTE);
    progress.data = {progress.data[0], {6, 1, 2, 12}, {5}};
    return progress;
}

void OpenRoulette() {
    BeginRoulette();
    OpenEventPopup(LimitedEvent::ROULETTE);
}

void OpenRouletteTickets() {
    BeginRoulette();
    Open<UIEventRouletteTicketPopup>()->SetTicketCallBack({});
}

// clang-format off
const WindowSamples kSamples("Events", {
    {"UIEventRoulettePopup", "", BackKey::Closes, OpenRoulette},
    {"UIEventRouletteTicketPopup", "", BackKey::Closes, OpenRouletteTickets},
    {"UIEventRewardPopup", "", BackKey::Closes, [] { UIEventRewardPopup::Open(6, 5, UIEventRewardPopup::kUntilTapped); }},
});
// clang-format on

} // namespace
} // namespace gallery
