#pragma once

#include "game/frame/Ratio.h"
#include "game/protocol/PlayerRecords.h"
#include "game/tables/RowRef.h"
#include "game/tables/rows/QuestRows.h"

#include <string>

namespace game {

/// What it asks for, with the count filled in.
std::string QuestDescription(const QuestBaseTable& quest, int64_t count);

/// A quest that the player has today, as it stood when it was asked for.
template <class Row> struct Quest {
    RowRef<Row> table;
    QuestApiData progress;

    bool IsDone() const { return progress.done == 1; }
    bool IsRewarded() const { return progress.rewarded == 1; }
    bool IsWaiting() const { return IsDone() && !IsRewarded(); }
    /// As it is shown: never above what is required, and all of it once the reward is taken.
    int64_t GetCount() const { return IsRewarded() ? table->require : std::min(progress.count, table->require); }
    float GetPersent() const { return IsRewarded() ? 1 : Ratio(progress.count, table->require); }
    std::string GetDescription() const { return QuestDescription(*table, GetCount()); }
};

using Mission = Quest<QuestTable>;
using BingoQuest = Quest<QuestBaseTable>;

} // namespace game
