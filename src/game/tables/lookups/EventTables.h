#pragma once

#include "game/tables/RowRef.h"

#include <map>

namespace game {

struct EventBingoRewardTable;
struct EventNightShiftTable;
struct EventWaffleGachaTable;
struct EventWaffleTable;
struct QuestBaseTable;

class EventTables {
public:
    /// The quests of a bingo day, by index.
    const RowList<QuestBaseTable>* GetBingoQuestTable(int group) const;
    /// The rewards of a bingo day, line by line.
    const RowList<EventBingoRewardTable>* GetBingoRewardTable(int group) const;

    // By index.
    const RowList<EventWaffleTable>& GetWaffleTable() const { return mWaffleAddRewardTabls; }
    const RowList<EventWaffleGachaTable>& GetWaffleGachaTable() const { return mWaffleGachaRewardTabls; }
    const RowList<EventNightShiftTable>& GetNightShiftTable() const { return mLightShiftAddRewardTabls; }

    /// The days cycle from 1 to this. It is 0 without bingo quests: test before you divide by it.
    int mMaxBingoDay = 0;

protected:
    void WrappingBingoQuest();
    void WrappingBingoReward();
    void WrappingWaffle();
    void WrappingNightShift();

private:
    std::map<int, RowList<QuestBaseTable>> mDayBingoQuest;
    std::map<int, RowList<EventBingoRewardTable>> mDayBingoReward;
    RowList<EventWaffleTable> mWaffleAddRewardTabls;
    RowList<EventWaffleGachaTable> mWaffleGachaRewardTabls;
    RowList<EventNightShiftTable> mLightShiftAddRewardTabls;
};

} // namespace game
