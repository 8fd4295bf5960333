#include "game/events/EventKinds.h"

#include "game/save/ProgressGate.h"

namespace game {
namespace {

/// What the rest of the game asks of one kind of timed event. Each looks by itself whether its event is open.
struct EventKind {
    void (*onStageEnd)(StageSuccess);
};

/// In the order in which they are told.
constexpr std::array<EventKind, 0> kEventKinds{
    // LATER events: roulette, marble, bomb, florist, magic pot, treasure, waffle, night shift, booster; then the
    // quests.
};

} // namespace

void UpdateEventAndQuestData(StageSuccess success) {
    if (!UIUtils::IsNoticeLobbyOpen()) return;
    for (const EventKind& kind : kEventKinds) kind.onStageEnd(success);
}

} // namespace game
