/*
 * Checks how daily missions count, finish, pay out and are replaced. The fixture loads small
 * tables, starts the save on an empty memory disk and passes the gate, after which the visit alone
 * has finished mission 1 and given mission 10 its first point. The tests then act through the
 * quest manager or the save and read the counts back from the cache. Save and manager are shared
 * instances, so each test relies on this new start.
 */
#include "game/save/quests/QuestManager.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/quests/QuestBadge.h"
#include "support/MemoryDisk.h"
#include "support/TablesTest.h"

namespace game {
namespace {

constexpr int64_t kMorning = 1'803'895'200; ///< Monday, 1 March 2027, 10:00 UTC.
constexpr int64_t kDay = 86'400;

/// A player past the gate, with one mission of each kind.
class QuestManagerTest : public TablesTest {
protected:
    QuestManagerTest() {
        // The gate is stage 10007, the same number that SetFinalStage() gets below.
        AddTable("config_FE.csv", "index,keyword,value\n1,noticeLobbyOpen,10007\n");
        AddTable("config_BE.csv", "index,keyword,value\n1,mainStageRange,\"{10001,10100}\"\n");
        AddTable("item.csv", "index,baseId\n3001,3001\n");
        // Blocks count by baseID: 402 belongs to 401, and 5140 to 203.
        AddTable("block.csv", R"(index,type,sub,baseID
101,Normal,Blue,101
102,Normal,Green,102
203,Special,SmallBomb,203
204,Special,MiddleBomb,204
205,Rainbow,None,205
401,Obstacle,None,401
402,Obstacle,None,401
5140,Special,SmallBomb,203
)");
        // The require column is the count at which a mission is finished. Mission 9 needs 0 and so
        // can be taken from the start, and mission 10 needs two other finished ones.
        AddTable("quest.csv", R"(index,type,subType,group,target,require,sortTop
1,Daily,Attend,1,0,1,0
2,Daily,StageClearSuccess,2,0,3,0
3,Daily,Destroy,3,101,60,0
4,Daily,DestroyBomb,4,0,10,0
5,Daily,DestroyObstacle,5,401,10,0
6,Daily,GetItem,6,10,300,0
7,Daily,UseItem,7,3001,2,0
8,Daily,Ceremony,8,2,5,0
9,Daily,Advertisement,9,0,1,0
10,Daily,DailyComplete,10,0,2,1
)");
        Load();
        SetDate(kMorning);
        Save().Initialize(std::make_shared<MemoryDisk>());
        Save().SetFinalStage(10007);
        Save().ExpireDataInitialize();
    }

    static CachingManager& Save() { return *CachingManager::Instance(); }
    static QuestManager& Quests() { return *QuestManager::Instance(); }
    static void SetDate(int64_t seconds) { Clock::Get().PretendUtc(seconds * 1000); }
    static QuestApiData& Saved(int quest) { return Save().GameCache().questCache.quests[quest]; }
    /// What each mission has counted, without those that are at 0.
    static std::map<int, int> Counts() {
        std::map<int, int> counts;
        for (const auto& [id, mission] : Save().GameCache().questCache.quests) {
            // Leaves out zeros so that the expected maps name only missions that have moved.
            if (mission.count > 0) counts[id] = mission.count;
        }
        return counts;
    }
};

TEST_F(QuestManagerTest, WhatTheBoardLosesCountsByItsFamilyWhenTheTryEnds) {
    for (const int block : {101, 101, 102, 203, 204, 205, 401, 402, 999}) Quests().AddBlockData(block);
    for (const int compliment : {1, 2, 2}) Quests().AddCeremonyData(compliment);
    EXPECT_EQ(Quests().GetBlockData(5140), 2) << "it is of the bombs' family, and so is a bought one";
    EXPECT_EQ(Quests().GetBlockData(401), 2);
    // Only the normal blocks 101, 101 and 102 count here, and the unknown 999 adds nothing.
    EXPECT_EQ(Quests().GetCrashBlockCount(), 3);

    Quests().StageEndUpdateQuest();
    // Mission 3 counts only block 101, twice. Mission 4 takes 203, 204 and 205, which makes 3, and
    // mission 8 counts compliment 2 but not 1.
    EXPECT_EQ(Counts(), (std::map<int, int>{{1, 1}, {3, 2}, {4, 3}, {5, 2}, {8, 2}, {10, 1}}));
    Quests().BlockDataClear();
    // The tally was cleared, so a second end of a try must leave mission 3 at 2.
    Quests().StageEndUpdateQuest();
    EXPECT_EQ(Counts()[3], 2);
}

TEST_F(QuestManagerTest, GoodsCountAsTheyComeAndGo) {
    Save().AddItem(10, 250);
    // Spending doesn't lower what was earned, so mission 6 stays at 250. For item 3001 it is the
    // other way round: only the one that leaves counts for mission 7.
    Save().AddItem(10, -100);
    Save().AddItem(3001, 5);
    Save().AddItem(3001, -1);
    EXPECT_EQ(Counts(), (std::map<int, int>{{1, 1}, {6, 250}, {7, 1}, {10, 1}}));
    Save().AddItem(10, 250);
    EXPECT_EQ(Counts()[6], 300) << "no more than it takes";
}

TEST_F(QuestManagerTest, DoneMissionsCountForTheirOwnRewardAndEachIsTakenOnce) {
    EXPECT_EQ(Saved(10).count, 1) << "the visit itself";
    // Mission 1 is already finished, so the badge is put out first to see what mission 2 does to
    // it.
    QuestBadge::Set(false);
    EXPECT_FALSE(Quests().QuestChageReward(2));
    Quests().UpdateQuest(QuestSubType::StageClearSuccess, 2);
    EXPECT_FALSE(QuestBadge::IsShown());
    Quests().UpdateQuest(QuestSubType::StageClearSuccess);
    EXPECT_TRUE(QuestBadge::IsShown());
    // Missions 1 and 2 are the two that mission 10 requires.
    EXPECT_EQ(Saved(10).done, 1);
    EXPECT_TRUE(Save().GameCache().IsDirty);

    EXPECT_TRUE(Quests().QuestChageReward(2));
    EXPECT_FALSE(Quests().QuestChageReward(2));
    Quests().UpdateQuest(QuestSubType::StageClearSuccess);
    // A mission that was taken stays at its limit of 3.
    EXPECT_EQ(Saved(2).count, 3);
}

TEST_F(QuestManagerTest, AnAdvertisementsQuestCountsAsDoneOnlyOnceItsRewardIsTaken) {
    EXPECT_TRUE(Quests().IsFindDoneQuest());
    EXPECT_EQ(Saved(10).count, 1);
    EXPECT_TRUE(Quests().QuestChageReward(9));
    EXPECT_EQ(Saved(10).count, 2);
}

TEST_F(QuestManagerTest, TheListBeginsWithWhatCanBeTakenAndEndsWithWhatIs) {
    Quests().UpdateQuest(QuestSubType::StageClearSuccess, 1);
    Quests().UpdateQuest(QuestSubType::DestroyBomb, 9);
    Quests().QuestChageReward(1);
    std::vector<int> order;
    for (const Mission& mission : Quests().GetMissionQuest()) order.push_back(mission.table->index);
    // Mission 9 can be taken and comes first. Then the order agrees with the share reached: 9 of
    // 10 for mission 4, 1 of 2 for mission 10, 1 of 3 for mission 2. Those at 0 follow by index,
    // and the taken mission 1 is last.
    EXPECT_EQ(order, (std::vector{9, 4, 10, 2, 3, 5, 6, 7, 8, 1}));
}

TEST_F(QuestManagerTest, AJourneyToTheNextDateLeavesWhatIsFinishedUntilItIsTakenOrMidnight) {
    const std::map<int, int> nextDay{{1, 1}, {10, 1}};
    for (const bool isTaken : {true, false}) {
        SetDate(kMorning);
        Save().Initialize(std::make_shared<MemoryDisk>());
        Save().SetFinalStage(10007);
        Save().ExpireDataInitialize();
        Quests().UpdateQuest(QuestSubType::StageClearSuccess, 3);
        // 50400 seconds are 14 hours, which turns 10:00 UTC on Monday into 0:00 on Tuesday.
        ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "50400"));
        ASSERT_TRUE(Save().SetTimeZone("Pacific/Kiritimati"));
        Save().ExpireDataRefresh();
        ASSERT_EQ(Saved(2).done, 1);

        for (const Mission& mission : Quests().GetMissionQuest()) {
            if (isTaken && mission.IsWaiting()) Quests().QuestChageReward(mission.table->index);
        }
        Save().ExpireDataRefresh();
        // The new missions may come at once only if nothing finished is left waiting.
        EXPECT_EQ(Counts() == nextDay, isTaken);
        SetDate(kMorning + kDay);
        Tick();
        Save().ExpireDataRefresh();
        EXPECT_EQ(Counts(), nextDay);
        // Device is shared, so the offset must be back at 0 before the next round sets its
        // morning.
        ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "0"));
    }
}

TEST_F(QuestManagerTest, MidnightBringsNewMissionsAndAGroupThatLacksOneGetsItAtOnce) {
    Quests().UpdateQuest(QuestSubType::StageClearSuccess, 2);
    // The refresh has to bring mission 3 back without starting the others anew.
    Save().GameCache().questCache.quests.Erase(3);
    Save().ExpireDataRefresh();
    EXPECT_EQ(Save().GameCache().questCache.quests.size(), 10U);
    EXPECT_EQ(Saved(2).count, 2) << "still the same day";

    SetDate(kMorning + kDay);
    Tick();
    Save().ExpireDataRefresh();
    EXPECT_EQ(Counts(), (std::map<int, int>{{1, 1}, {10, 1}}));
}

TEST_F(QuestManagerTest, NothingCountsBeforeTheGate) {
    // One stage below the gate. The counts from the fixture's visit remain, which is why they are
    // compared with a copy and not with an empty map.
    Save().GameCache().stageCache.final = 10006;
    const auto before = Counts();
    Quests().UpdateQuest(QuestSubType::StageClearSuccess);
    EXPECT_EQ(Counts(), before);
}

} // namespace
} // namespace game
