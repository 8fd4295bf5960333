#pragma once

#include "game/save/events/EventProgress.h"

namespace game {

struct EventMasterData;

/// The progress in the quilt's event. Each of its days has nine quests.
namespace BingoCard {

constexpr int kQuests = 9;

constexpr EventNumber kDay{0, 0};   ///< The `group` of today's quests and rewards.
constexpr EventNumbers kCounts{1};  ///< How far each quest has come.
constexpr EventNumbers kDone{2};    ///< The quests that are done,
constexpr EventNumbers kRewards{3}; ///< and the rewards that were taken, by `index`.

/// 0 if there are no quests at all.
int Today(const EventMasterData& master);
constexpr int QuestIndex(int64_t day, size_t place) {
    return static_cast<int>(day * 1000 + static_cast<int64_t>(place) + 1);
}

} // namespace BingoCard
} // namespace game
