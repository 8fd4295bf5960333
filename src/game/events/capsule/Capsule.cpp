/*
 * Runs the capsule machine, whose turns are earned by quests or by ads. The popup can ask for a
 * capsule with PickCapsule, and the message then brings it back to the handler, which checks turn
 * and capsule again before it records both and grants the reward.
 */
#include "game/events/capsule/Capsule.h"

#include "game/events/EventRewards.h"
#include "game/events/capsule/UIEventCapsulePopup.h"
#include "game/frame/Collections.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/tables/rows/EventRows.h"

namespace game {

using namespace CapsuleProgress;

namespace {

// Both kinds share this number: with four quest requirements, two turns are left for ads.
constexpr int kTurnsADay = 6;

bool HasNews(const EventApiData& progress) {
    return CanTurnCapsules(progress, CapsuleTurn::Quests);
}

} // namespace

const EventKind kCapsule{.kind = LimitedEvent::CAPSULE,
                         .atlas = "event_capsule",
                         .openPopup = UIEventBasePopup::Open<UIEventCapsulePopup>,
                         .hasNews = HasNews};

CapsuleStep NextCapsuleStep(const EventApiData& progress) {
    const std::vector<int>& needs = Settings().eCapsuleRequire;
    // After the last turn the step stays at the last one. A step without a requirement gets a need
    // of 0, which CanTurnCapsules refuses.
    const auto step = static_cast<int>(std::min<int64_t>(kQuestTurns.Of(progress), kCapsuleSteps - 1));
    return {step + 1, step < std::ssize(needs) ? needs[step] : 0};
}

int CapsuleTurnsLeft(const EventApiData& progress, CapsuleTurn turn) {
    const auto forQuests = static_cast<int>(Settings().eCapsuleRequire.size());
    const bool isForQuests = turn == CapsuleTurn::Quests;
    const auto taken = static_cast<int>((isForQuests ? kQuestTurns : kAdTurns).Of(progress));
    return std::max(0, (isForQuests ? forQuests : kTurnsADay - forQuests) - taken);
}

bool CanTurnCapsules(const EventApiData& progress, CapsuleTurn turn) {
    if (CapsuleTurnsLeft(progress, turn) == 0) return false;
    if (turn == CapsuleTurn::Ad) return true;
    const int need = NextCapsuleStep(progress).need;
    // The day's quests are compared, not spent, so requirements of 2 and 4 take four quests in
    // all, not six.
    return need > 0 && kQuestsToday.Of(progress) >= need;
}

RowRef<EventCapsuleTable> PickCapsule(int64_t eventId) {
    const EventApiData* progress = GetTodaysEventData(eventId);
    if (!progress) return {};
    RowList<EventCapsuleTable> left;
    for (const RowRef<EventCapsuleTable>& capsule : TableStore::Rows<EventCapsuleTable>()) {
        // Capsules already drawn are left out, so none comes twice within the same progress.
        if (!kDrawn.Hold(*progress, capsule->index)) left.push_back(capsule);
    }
    return GetRandomItem(left);
}

bool OnEventCapsuleMessage(const EventCapsuleMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    // Only a quest turn asks for the event's master data; an ad turn needs just today's progress.
    if (message.turn == CapsuleTurn::Quests && !save.GetEventMasterData(message.eventId)) return false;
    EventApiData* progress = GetTodaysEventData(message.eventId);
    const RowRef<EventCapsuleTable>& capsule = message.picked;
    if (!progress || !capsule || capsule->rewardId == 0 || capsule->rewardCount == 0) return false;
    // The capsule was picked before the message was handled, so it may have been drawn since.
    if (!CanTurnCapsules(*progress, message.turn) || kDrawn.Hold(*progress, capsule->index)) return false;
    (message.turn == CapsuleTurn::Quests ? kQuestTurns : kAdTurns).Add(*progress, 1);
    // The turn and the capsule are stored together before the grant, so the same message can't pay
    // twice.
    kDrawn.Add(*progress, capsule->index);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, capsule->rewardId, capsule->rewardCount);
    return true;
}

} // namespace game
