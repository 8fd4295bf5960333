/*
 * Keeps the list of timed event kinds and puts the game's questions to it: which popup to open,
 * whether to show a badge, which atlases to load and what a stage's end changes. CachingManager
 * knows which events run and holds their progress, while each kind's own functions judge and
 * change that progress. A new kind takes part only once it stands in the list.
 */
#include "game/events/EventKinds.h"

#include "game/events/UIEventBasePopup.h"
#include "game/events/bingo/Bingo.h"
#include "game/events/bomb/Bomb.h"
#include "game/events/booster/Booster.h"
#include "game/events/capsule/Capsule.h"
#include "game/events/florist/Florist.h"
#include "game/events/fortune/Fortune.h"
#include "game/events/magicpot/Magicpot.h"
#include "game/events/marble/Marble.h"
#include "game/events/nightshift/Nightshift.h"
#include "game/events/roulette/Roulette.h"
#include "game/events/run/Run.h"
#include "game/events/treasure/Treasure.h"
#include "game/events/waffle/Waffle.h"
#include "game/events/wake/Wake.h"
#include "game/frame/EnumUtil.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/TextIds.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

/// In the order in which they are told of a stage's end.
constexpr std::array kEventKinds{
    &kRoulette, &kBomb, &kBooster, &kRun,    &kCapsule,  &kFlorist,    &kFortune,
    &kWaffle,   &kWake, &kBingo,   &kMarble, &kMagicpot, &kNightshift, &kTreasure,
};

} // namespace

const EventKind* FindEventKind(LimitedEvent kind) {
    // The list holds pointers, and the projection reads the kind through each of them.
    const auto found = std::ranges::find(kEventKinds, kind, &EventKind::kind);
    return found == kEventKinds.end() ? nullptr : *found;
}

void OpenEventPopup(LimitedEvent kind) {
    const EventMasterData* master = CachingManager::Instance()->GetEventMasterData(kind);
    const EventKind* event = FindEventKind(kind);
    // Both are needed: the master row shows that the event runs, and the kind knows its window.
    // Each kind in the list must have an openPopup, since it is called without a check for null.
    if (!master || !event) {
        UIWindowToast::Open(TextId::EventNotRunning);
    } else if (UIEventBasePopup* popup = event->openPopup()) {
        popup->SetEventData(*master);
    }
}

bool IsShowEventAlarm(const EventMasterData& master) {
    const EventKind* event = FindEventKind(ToEnum<LimitedEvent>(master.name));
    const EventApiData* progress = CachingManager::Instance()->GetEventData(master.id);
    // A kind without hasNews, or an event without progress yet, shows no badge.
    return event && event->hasNews && progress && event->hasNews(*progress);
}

std::vector<std::string_view> AtlasesOfOpenEvents() {
    std::vector<std::string_view> atlases;
    for (const EventKind* event : kEventKinds) {
        if (CachingManager::Instance()->IsOpenedEvent(event->kind) != 0) atlases.push_back(event->atlas);
    }
    return atlases;
}

void UpdateEventAndQuestData(StageSuccess success) {
    if (!UIUtils::IsNoticeLobbyOpen()) return;
    CachingManager& save = *CachingManager::Instance();
    save.CheckEventData(); // One may have begun during the stage.
    for (const EventKind* event : kEventKinds) {
        // Kinds without onStageEnd are passed over before their progress is even asked for, and
        // those without progress for today right after.
        EventApiData* progress = event->onStageEnd ? save.GetTodaysEventData(event->kind) : nullptr;
        if (!progress) continue;
        event->onStageEnd(*progress, success);
        // Each event is saved before the next is told, and all of them before the quests are
        // updated.
        save.SetEventData(*progress);
    }
    if (success == StageSuccess::Yes) QuestManager::Instance()->StageEndUpdateQuest();
}

} // namespace game
