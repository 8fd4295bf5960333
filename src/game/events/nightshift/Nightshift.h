#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/TableStore.h"

namespace game {

template <class Row> struct EventMilestones;
struct EventNightShiftQuestTable;
struct EventNightShiftTable;

// Lantern watch: each day has three lanterns, which the blocks popped in stages that are won light one by one. All
// lanterns of the event count for further rewards.

extern const EventKind kNightshift;

namespace NightshiftProgress {

constexpr EventNumber kQuestsDone{0, 1};
constexpr EventNumbers kRewardsTaken{1};     ///< By `index`.
constexpr EventNumbers kPoppedToday{2};      ///< For each lantern.
constexpr EventNumbers kQuestsTakenToday{3}; ///< By the block that was to be popped.
// `last` is the row of today's quests.

} // namespace NightshiftProgress

constexpr size_t kLanterns = 3;

/// One lantern of today.
struct NightshiftQuest {
    int target = 0; ///< A block.
    int64_t popped = 0;
    int64_t need = 0;
    int rewardId = 0;
    int64_t rewardCount = 0;
    bool isTaken = false;

    bool IsReady() const { return !isTaken && IsLit(); }
    bool IsLit() const { return need > 0 && popped >= need; }
};

/// Blank where the day has no such lantern.
NightshiftQuest GetNightshiftQuest(const EventApiData& progress, size_t lantern);
/// The rewards for many lanterns.
extern const EventMilestones<EventNightShiftTable> kNightshiftRewards;

// Each command refuses, and changes nothing, if the event is over or what it asks for isn't earned.

bool OnEventNightShiftQuestRewardMessage(const struct EventNightShiftQuestRewardMsg& message);
struct EventNightShiftQuestRewardMsg {
    int index = 0;                           ///< The lantern, from 0.
    RowRef<EventNightShiftQuestTable> table; ///< The day that the player has seen.

    static constexpr auto kHandler = OnEventNightShiftQuestRewardMessage;
};

bool OnEventNightShiftRewardMessage(const struct EventNightShiftRewardMsg& message);
struct EventNightShiftRewardMsg {
    RowRef<EventNightShiftTable> table;

    static constexpr auto kHandler = OnEventNightShiftRewardMessage;
};

} // namespace game
