#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"

namespace game {

struct EventRunTable;
struct RewardItem;

// The soapbox run: a road with a goal at certain stages, whose rewards are taken one after the other.

extern const EventKind kRun;

namespace RunProgress {

constexpr EventNumbers kGoalsTaken{1}; ///< By `index`.

} // namespace RunProgress

/// Along the road.
RowList<EventRunTable> RunGoals();
/// The place of the first goal after the last that was taken; beyond the end when all are.
size_t NextRunGoal(const EventApiData& progress);
/// By the best stage that the player has cleared.
bool IsRunGoalReached(const EventRunTable& goal);
std::vector<RewardItem> RunRewards(const EventRunTable& goal);

bool OnEventRunMessage(const struct EventRunMsg& message);
/// Takes the rewards of a goal. Refused before it is reached, and the second time.
struct EventRunMsg {
    RowRef<EventRunTable> table;

    static constexpr auto kHandler = OnEventRunMessage;
};

} // namespace game
