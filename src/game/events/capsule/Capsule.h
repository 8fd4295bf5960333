#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"

namespace game {

struct EventCapsuleTable;

// Toy capsules. The machine holds six of them each day, each with one prize, and every turn drops one. Half of the
// turns are earned by collecting the rewards of daily quests, the others by advertisements.

extern const EventKind kCapsule;

namespace CapsuleProgress {

constexpr EventNumber kQuestsToday{1, 0}; ///< Rewards of quests that were collected.
constexpr EventNumber kQuestTurns{1, 1};
constexpr EventNumber kAdTurns{1, 2};
constexpr EventNumbers kDrawn{2}; ///< By `index`.

} // namespace CapsuleProgress

/// What pays for a turn.
enum class CapsuleTurn { Quests, Ad };

constexpr int kCapsuleSteps = 3;
/// The step towards the next turn for quests.
struct CapsuleStep {
    int number = 1; ///< It stays at the last one.
    int need = 0;   ///< Quests in all today; 0 if there is no such step.
};
CapsuleStep NextCapsuleStep(const EventApiData& progress);
/// How many of today's turns are still to come, earned or not.
int CapsuleTurnsLeft(const EventApiData& progress, CapsuleTurn turn);
bool CanTurnCapsules(const EventApiData& progress, CapsuleTurn turn);

/// Any of those that are left today, each as likely as the others. Null if there is none.
RowRef<EventCapsuleTable> PickCapsule(int64_t eventId);

bool OnEventCapsuleMessage(const struct EventCapsuleMsg& message);
/// Drops this capsule. It refuses, and changes nothing, if the turn isn't earned or the capsule is gone. After the
/// event's end only an advertisement that began before still pays.
struct EventCapsuleMsg {
    int64_t eventId = 0;
    CapsuleTurn turn = CapsuleTurn::Quests;
    RowRef<EventCapsuleTable> picked;

    static constexpr auto kHandler = OnEventCapsuleMessage;
};

} // namespace game
