#pragma once

#include "game/events/EventKinds.h"
#include "game/save/quests/BingoCard.h"
#include "game/tables/RowRef.h"

namespace game {

struct EventBingoRewardTable;

// The quilt. Each day has nine quests in three rows, which fill while playing (game/save/quests/), and a reward for
// each row, each column and the whole quilt.

extern const EventKind kBingo;

/// Those of the day that the progress is of, line by line; the last is for all nine.
RowList<EventBingoRewardTable> BingoRewards(const EventApiData& progress);
bool IsBingoLineDone(const EventBingoRewardTable& reward, const EventApiData& progress);
bool IsBingoRewardReady(const EventBingoRewardTable& reward, const EventApiData& progress);

bool OnEventBingoMessage(const struct EventBingoMsg& message);
/// Takes the reward of a line. Refused unless the line is done, and is one of today's.
struct EventBingoMsg {
    RowRef<EventBingoRewardTable> table;

    static constexpr auto kHandler = OnEventBingoMessage;
};

} // namespace game
