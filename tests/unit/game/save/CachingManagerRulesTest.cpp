/*
 * Checks the rules by which the save counts hearts, goods, purchases, daily things and progress,
 * above all when dates can't be relied on. The fixture loads small tables and starts a save on an
 * empty memory disk. Tests then move two clocks separately: the device's, through SetDate, and the
 * server's, through SetRealServerTime. Most periods end only when the save is refreshed, so
 * WakeUpAt sets the date, lets a frame pass and refreshes.
 */
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/DayRecords.h"
#include "game/save/SaveFiles.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "support/Allocations.h"
#include "support/MemoryDisk.h"
#include "support/TablesTest.h"

namespace game {
namespace {

constexpr int64_t kNow = 1'803'895'200; ///< Monday, 1 March 2027, 10:00 UTC.
constexpr int64_t kDay = 86'400;
constexpr int64_t kWeek = 7 * kDay;

class CachingManagerRulesTest : public TablesTest {
protected:
    CachingManagerRulesTest() {
        // A heart takes 1800 seconds to come back, up to 5. Item 21 is the one that gives
        // unlimited hearts.
        AddTable("config_FE.csv",
                 "index,keyword,value\n1,heartMax,5\n2,heartRegen,1800\n3,heartUnlimit,21\n4,maxChallengeStep,2\n");
        AddTable("config_BE.csv", "index,keyword,value\n1,mainStageRange,\"{10001,10004}\"\n");
        // 11 and 12 share a base ID and so one stack. 21 and 22 last 100 seconds per piece;
        // timeCheck makes 22 go by the server's clock.
        AddTable("item.csv", R"(index,baseId,limitType,limitTime,timeCheck
5,5,0,0,0
10,10,0,0,0
11,11,0,0,0
12,11,0,0,0
21,21,1,100,0
22,22,1,100,1
)");
        // One row for each kind of limit, and a last one that is not on sale.
        AddTable("shop.csv",
                 "index,onSale,limitType,cooltime\n1,1,Day,60\n2,1,Week,0\n3,1,Once,0\n4,1,None,0\n5,0,Day,0\n");
        AddTable("special_schedule.csv", "index,specialStage\n1,\"{0,20011}\"\n50,\"{0,20031}\"\n");
        Load();
        // The date has to be set before the save starts, as its first periods are reckoned from
        // it.
        SetDate(kNow);
        Save().Initialize(std::make_shared<MemoryDisk>());
        Save().ExpireDataInitialize();
    }

    static CachingManager& Save() { return *CachingManager::Instance(); }
    // The clock counts milliseconds, the tests seconds.
    static void SetDate(int64_t seconds) { Clock::Get().PretendUtc(seconds * 1000); }
    void WakeUpAt(int64_t seconds) {
        SetDate(seconds);
        Tick();
        Save().ExpireDataRefresh();
    }
};

// In the first case 4000 seconds hold two spans of 1800 and leave 400, so two hearts come, and the
// next is 1400 away. The time to all adds 1800 for each further heart: with three missing and 1700
// to go it is 1700 + 2 * 1800 = 5300. If the count starts in the future, the wait is limited:
// 59,940 seconds, not 101,800.
TEST_F(CachingManagerRulesTest, HeartsComeBackWithTimeAndAreGrantedAndSpentWithinTheirBounds) {
    struct Case {
        const char* name;
        int hearts;
        int64_t countedFrom; ///< Seconds from now.
        int added;
        std::array<int64_t, 4> expected; ///< Hearts, `countedFrom`, seconds to the next, seconds to all.
    };
    for (const Case& each : {
             Case{"two have come", 2, -4000, 0, {4, -400, 1400, 1400}},
             Case{"no more than the most", 4, -9000, 0, {5, 0, 0, 0}},
             Case{"the clock was set back", 1, 100'000, 0, {1, 100'000, 59'940, 65'340}},
             Case{"a grant stops at the most", 3, -100, 10, {5, 0, 0, 0}},
             Case{"a grant takes none away", 8, -100, 1, {8, 0, 0, 0}},
             Case{"the first spent starts the count", 5, -9000, -1, {4, 0, 1800, 1800}},
             Case{"a later one leaves it running", 3, -100, -1, {2, -100, 1700, 5300}},
             Case{"never below none", 1, -100, -3, {0, -100, 1700, 8900}},
         }) {
        Save().SetHeart(each.hearts, kNow + each.countedFrom);
        Save().AddItem(GoodsType::Heart, each.added);
        const HeartTabData hearts = Save().GetCopyHeartData();
        const std::array<int64_t, 4> found = {hearts.heart, hearts.heartRT - kNow, Save().GetHeartUpdateRemainTime(),
                                              Save().GetHeartFullTime()};
        EXPECT_EQ(found, each.expected) << each.name;
    }
    Save().SetHeart(0, 0);
    SetDate(2'210'000'000); // In 2040 more seconds have passed than 32 bits hold.
    EXPECT_EQ(Save().GetItemCount(GoodsType::Heart), 5);
}

TEST_F(CachingManagerRulesTest, ASpendTakesFromThePaidPartFirst) {
    Save().AddItem(GoodsType::Gold, 400);
    Save().AddGoldCount(50, Paid::Yes);
    // Of 450 gold, 50 are paid. A spend of 200 would use them all, which is 25 percent of it,
    // while one of 20 would be wholly paid. A grant has no paid share.
    EXPECT_EQ(Save().GetPersent(10, -200), 25);
    EXPECT_EQ(Save().GetPersent(10, -20), 100);
    EXPECT_EQ(Save().GetPersent(10, 200), 0);
    EXPECT_EQ(Save().GetPersent(6, -200), 0);
    Save().AddItem(GoodsType::Gold, -150);
    const GoldTabData gold = Save().GetCopyGoldData();
    // The spend of 150 uses up the 50 that were paid, but paidGoldSum keeps what was ever bought.
    EXPECT_EQ(std::tuple(gold.gold, gold.paidGold, gold.paidGoldSum, gold.usedGold), std::tuple(300, 0, 50, 150));

    Save().AddDiamondCount(9, Paid::Yes);
    Save().AddItem(GoodsType::Diamond, -2);
    const DiaTabData diamonds = Save().GetCopyDiamondData();
    EXPECT_EQ(std::tuple(diamonds.diamond, diamonds.paidDia, diamonds.paidDiaSum, diamonds.usedDia),
              std::tuple(7, 7, 9, 2));

    Save().AddItem(GoodsType::Star, 40'000);
    EXPECT_EQ(Save().GetGoodsPieceCount(), 32'767) << "stars don't wrap round";
}

// Item 12 joins the stack of 11, giving 4, and the unknown 99 is ignored. A timed item counts as
// one however many are added; its time grows instead: 4 pieces of 100 seconds last until 400.
TEST_F(CachingManagerRulesTest, ItemsStackByBaseIdAndTimedOnesRunOut) {
    for (const int item : {11, 12, 21, 21, 99}) Save().AddItem(item, 2);
    EXPECT_EQ(Save().GetItemCount(12), 4);
    EXPECT_EQ(Save().GetItemCount(99), 0);
    EXPECT_EQ(Save().GetItemCount(21), 1);

    SetDate(kNow + 399);
    // With no hearts, and too little time for one to come back, only the timed item can allow a
    // start.
    Save().SetHeart(0, kNow);
    const size_t allocations = AllocationCount();
    EXPECT_TRUE(Save().IsStageStartAble());
    EXPECT_EQ(AllocationCount(), allocations) << "windows ask in every frame";
    SetDate(kNow + 400);
    EXPECT_FALSE(Save().IsStageStartAble());
    EXPECT_EQ(Save().GetItemCount(21), 0);
}

// A day on the device's clock changes nothing. The item ends when the server's clock has passed
// 100 seconds since the grant.
TEST_F(CachingManagerRulesTest, AnItemThatGoesByTheServersClockIgnoresTheDevices) {
    Save().AddItem(22, 1);
    SetDate(kNow + kDay);
    EXPECT_TRUE(Save().IsHaveItem(22));
    LoginState::Set({.loggedIn = true});
    TimeManager::Instance()->SetRealServerTime(kNow + 99);
    EXPECT_TRUE(Save().IsHaveItem(22)) << "it was granted offline, and still has its time";
    TimeManager::Instance()->SetRealServerTime(kNow + 100);
    EXPECT_FALSE(Save().IsHaveItem(22));
}

// The item is granted while the device is 400 days ahead. Once the server's time is known, the 100
// seconds must run from there, not from the wrong date.
TEST_F(CachingManagerRulesTest, AWrongClockNeitherTakesATimedItemNorLetsItLastForAYear) {
    SetDate(kNow + 400 * kDay);
    Save().AddItem(21, 1);
    TimeManager::Instance()->SetRealServerTime(kNow);
    EXPECT_TRUE(Save().IsHaveItem(21));
    TimeManager::Instance()->SetRealServerTime(kNow + 99);
    EXPECT_TRUE(Save().IsHaveItem(21));
    TimeManager::Instance()->SetRealServerTime(kNow + 100);
    EXPECT_FALSE(Save().IsHaveItem(21));
}

TEST_F(CachingManagerRulesTest, AWrongDateTakesNothingFromATimedItem) {
    for (const bool hasServer : {false, true}) {
        const auto goTo = [hasServer](int64_t seconds) {
            SetDate(seconds);
            if (hasServer) TimeManager::Instance()->SetRealServerTime(seconds);
        };
        goTo(kNow);
        Save().Initialize(std::make_shared<MemoryDisk>());
        Save().AddItem(21, 3);
        // At 40 days ahead the item counts as run out, but only for as long as that date lasts.
        // Back at 100 seconds the end is again at 300, as three pieces were granted.
        for (const int64_t wrong : {40 * kDay, -400 * kDay}) {
            goTo(kNow + wrong);
            EXPECT_EQ(Save().IsHaveItem(21), wrong < 0);
            goTo(kNow + 100);
            EXPECT_EQ(Save().GetHeartPeriodTime(), kNow + 300);
        }
        goTo(kNow + 40 * kDay);
        // One piece granted on the wrong date adds its 100 seconds after the 300, so the end moves
        // to 400.
        Save().AddItem(21, 1);
        goTo(kNow + 299);
        EXPECT_TRUE(Save().IsHaveItem(21));
        goTo(kNow + 300);
        EXPECT_TRUE(Save().IsHaveItem(21)) << "what was granted on the wrong date follows";
        goTo(kNow + 400);
        EXPECT_EQ(Save().IsHaveItem(21), !hasServer) << "nobody knows which clock was wrong";
    }
}

TEST_F(CachingManagerRulesTest, PurchaseLimitsBeginAnewWithTheirPeriod) {
    // Rows 4 and 5 take no count: one has no limit, the other is not on sale. This leaves "21100".
    for (const int row : {1, 1, 2, 3, 4, 5}) Save().LimitCountAdd(row, kNow, Paid::No);
    EXPECT_EQ(Save().GetPurchaseCooltime(1), kNow + 60);
    // Setting the clock back by a year frees nothing. A day later the daily count is gone, a week
    // later the weekly one too, and the purchase allowed once stays counted.
    for (const auto [later, expected] :
         {std::pair<int64_t, const char*>{0, "21100"}, {-365 * kDay, "21100"}, {kDay, "01100"}, {kWeek, "00100"}}) {
        WakeUpAt(kNow + later);
        std::string counts;
        for (const int row : {1, 2, 3, 4, 5}) counts += std::to_string(Save().GetLimitUseCount(row));
        EXPECT_EQ(counts, expected) << later;
    }
}

TEST_F(CachingManagerRulesTest, DailyCountsLastUntilTheLocalMidnightInTheWestToo) {
    // StartTime has to follow, so that the day is reckoned in the new zone.
    Save().GameCache().playGameInfoCache = {.timeZone = "America/Lima", .timeGap = -5 * 3600};
    Save().StartTime();
    Save().SetFriendCache({.friends = {{.sent = 1}}}, TimeManager::Instance()->DayExprieLong(), 2, 0);
    Save().ExpireDataRefresh();
    Save().SetAdRewardCache(7, 3);

    // It is 10:00 UTC and so 05:00 in Lima, which leaves 19 hours to midnight there. The counts
    // hold up to the second before it.
    const int64_t midnight = kNow + int64_t{19} * 3600;
    WakeUpAt(midnight - 1);
    EXPECT_EQ(Save().GetHeartSendCount(), 2);
    EXPECT_TRUE(Save().GetAdRewardCache(7));
    WakeUpAt(midnight);
    EXPECT_EQ(Save().GetHeartSendCount(), 0);
    EXPECT_EQ(Save().GameCache().friendCache.friends[0].sent, 0);
    EXPECT_FALSE(Save().GetAdRewardCache(7));
}

TEST_F(CachingManagerRulesTest, AClockThatRanAheadDoesNotEndTheDaysForGood) {
    const auto restartAt = [](int64_t seconds) {
        SetDate(seconds);
        Save().StartTime();
        Save().ExpireDataRefresh();
    };
    // A new day shows in three places at once: the advert's reward, the daily purchase and the
    // login reward.
    const auto isNewDay = [] {
        return !Save().GetAdRewardCache(7) && Save().GetLimitUseCount(1) == 0 && Save().IsLoginRewardWaiting();
    };
    const auto useDay = [] {
        Save().SetAdRewardCache(7, 3);
        Save().LimitCountAdd(1, 0, Paid::No);
        Save().SetLoginReward(1);
    };
    // The day is used up on a date 400 days ahead. Back on the right date it stays used until the
    // server confirms the time; without that, the later date would block each day up to it.
    restartAt(kNow + 400 * kDay);
    useDay();
    restartAt(kNow);
    EXPECT_FALSE(isNewDay()) << "nobody knows which clock was wrong";
    TimeManager::Instance()->SetRealServerTime(kNow);
    restartAt(kNow);
    EXPECT_TRUE(isNewDay());

    useDay();
    Save().ChallengeInfoExpireRefrsh();
    Save().SetChallengeStep();
    Save().SetHeart(0, kNow);
    // The server's time is not set again in this loop, so the device's date now disagrees with a
    // known one, and nothing may come of it: no new day, no hearts, no new week.
    for (const int64_t wrong : {-400 * kDay, 400 * kDay, int64_t{0}}) {
        restartAt(kNow + wrong);
        Save().ChallengeInfoExpireRefrsh();
        EXPECT_FALSE(isNewDay()) << "setting it back or on brings nothing";
        EXPECT_EQ(Save().GetItemCount(GoodsType::Heart), 0);
        EXPECT_EQ(Save().GetStageGrade(), 1) << "nor does it cost the week's stages";
    }
}

// At kNow it is midnight on 2 March in Kiritimati but still 1 March in Lima, so the purchase
// belongs to a date that Lima has yet to reach. On the wrong dates the counts begin anew, as the
// server agrees with them. On return the former ones must be back, or a trip through a wrong date
// would give the day a second time.
TEST_F(CachingManagerRulesTest, WhatWasUsedUpFurtherEastDoesNotComeBackAfterAWrongDate) {
    // The game's own server has the device's date.
    const auto liveOn = [](int64_t seconds) {
        SetDate(seconds);
        TimeManager::Instance()->SetRealServerTime(seconds);
        Save().StartTime();
        Save().ExpireDataRefresh();
    };
    PlayGameInfoCache& place = Save().GameCache().playGameInfoCache;
    AttendanceCache& attend = Save().GameCache().userCache.attend;
    place = {.timeZone = "Pacific/Kiritimati", .timeGap = 14 * 3600};
    liveOn(kNow);
    Save().GameCache().formerPeriods = {}; // As on a device that has just taken up the game.
    Save().LimitCountAdd(1, kNow, Paid::No);
    attend.shipCnt = 7;
    place = {.timeZone = "America/Lima", .timeGap = -5 * 3600};
    for (const int64_t wrong : {0, -400, 0, 400, 0}) {
        liveOn(kNow + wrong * kDay);
        EXPECT_EQ(Save().GetLimitUseCount(1), wrong == 0) << wrong;
        EXPECT_EQ(attend.shipCnt, wrong == 0 ? 7 : 0) << wrong;
    }
}

// The save keeps the latest date whose things were taken, and new ones come when the local date
// passes it. From Seoul at 23:00 UTC it is 08:00 on 3 March; in Los Angeles it is 15:00 on 2
// March. The 4th begins there after 9 + 24 = 33 hours.
TEST_F(CachingManagerRulesTest, AJourneyTakesTheDateAlongAndEachDateGivesItsThingsOnce) {
    struct Place {
        const char* zone;
        int hoursEast;
    };
    constexpr Place kLosAngeles{"America/Los_Angeles", -8};
    constexpr Place kSeoul{"Asia/Seoul", 9};
    constexpr Place kKiritimati{"Pacific/Kiritimati", 14};
    constexpr Place kPagoPago{"Pacific/Pago_Pago", -11};
    struct Case {
        Place from;
        Place to;
        int hourOfJourney; ///< UTC, on 2 March.
        int hoursToNextDay;
    };
    // This changes the device alone; the save learns of the new zone through SetTimeZone.
    const auto setPlace = [](const Place& place) {
        ASSERT_TRUE(Device::Get().Override("timeZone", place.zone));
        ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", std::to_string(place.hoursEast * 3600)));
    };
    for (const Case& each : {
             Case{kLosAngeles, kSeoul, 23, 0}, // It's the next date there.
             Case{kLosAngeles, kSeoul, 9, 6},
             Case{kSeoul, kLosAngeles, 9, 23},
             Case{kSeoul, kLosAngeles, 23, 33}, // It's still the day before.
             Case{kPagoPago, kKiritimati, 11, 0},
             Case{kKiritimati, kPagoPago, 11, 48},
         }) {
        SCOPED_TRACE(fmt::format("{} to {} at {}", each.from.zone, each.to.zone, each.hourOfJourney));
        // kNow is 10:00 UTC on 1 March, so 14 hours lead to midnight and the case's hour follows.
        const int64_t journey = kNow + (14 + each.hourOfJourney) * 3600;
        SetDate(journey - kDay);
        setPlace(each.from);
        Save().Initialize(std::make_shared<MemoryDisk>());
        // The day before is remembered, and must not come back.
        for (const int64_t time : {journey - kDay, journey}) {
            WakeUpAt(time);
            Save().SetAdRewardCache(7, 3);
            Save().LimitCountAdd(1, 0, Paid::No);
            Save().SetLoginReward(1);
        }
        setPlace(each.to);
        ASSERT_TRUE(Save().SetTimeZone(each.to.zone));
        // 50 hours go past the longest wait, 48, so each case also shows that the things do come.
        for (int hours = 0; hours <= 50; ++hours) {
            WakeUpAt(journey + hours * 3600);
            const bool isNext = hours >= each.hoursToNextDay;
            ASSERT_EQ(!Save().GetAdRewardCache(7), isNext) << hours;
            ASSERT_EQ(Save().GetLimitUseCount(1) == 0, isNext) << hours;
            ASSERT_EQ(Save().IsLoginRewardWaiting(), isNext) << hours;
        }
    }
}

TEST_F(CachingManagerRulesTest, SentHeartsCountByTheServersDayWhereAJourneyHasMadeThePlayersLonger) {
    Save().GameCache().playGameInfoCache = {.timeZone = "Pacific/Kiritimati", .timeGap = 14 * 3600};
    Save().StartTime();
    ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", "-36000"));
    ASSERT_TRUE(Save().SetTimeZone("Pacific/Honolulu"));
    // In Honolulu it is midnight at the start of 1 March, but the player has already begun the
    // 2nd. The day therefore lasts until the 2nd ends there, 48 hours on.
    ASSERT_EQ(TimeManager::Instance()->DayExprieLong(), kNow + 2 * kDay);
    // The server's day ends after one hour, and the count of sent hearts follows that, not the
    // player's 48.
    Save().SetFriendCache({}, kNow + 3600, 2, 0);
    EXPECT_EQ(Save().GetHeartSendCount(), 2);
    WakeUpAt(kNow + 3600);
    EXPECT_EQ(Save().GetHeartSendCount(), 0);
}

// Zones run from 11 hours behind UTC to 14 ahead. At 10:30 UTC it is 23:30 in one and 00:30 two
// dates later in the other, so two days ahead can be a journey and three can't.
TEST_F(CachingManagerRulesTest, WhatWasDoneOnALaterDateCountsForTodayOnlyIfAJourneyCanHaveLedBack) {
    for (const auto [daysAhead, isDone] : {std::pair{-1, false}, {0, true}, {2, true}, {3, false}, {30, false}})
        EXPECT_EQ(IsDoneForToday(kNow + daysAhead * kDay), isDone) << daysAhead;
}

// The best stage is the one after the last that was finished: 10002 gives 10003, the third in the
// range. A lower stage changes neither that nor the tries, which start again only when progress is
// made.
TEST_F(CachingManagerRulesTest, ProgressOnlyGrows) {
    EXPECT_EQ(Save().GetBestStageNormal(), 10001);
    Save().AddStageTryCount();
    Save().SetFinalStage(10002);
    Save().AddStageTryCount();
    Save().SetFinalStage(10001);
    EXPECT_EQ(Save().GetBestStageNormalNum(), 3);
    EXPECT_EQ(Save().GetTryCount(), 1);

    EXPECT_TRUE(Save().AddStageClearData({10002, 2}));
    // Writing clears the dirty mark, so the check below shows that an equal or lower grade causes
    // no new write.
    Save().WriteDirtyCaching();
    EXPECT_FALSE(Save().AddStageClearData({10002, 2}));
    EXPECT_FALSE(Save().AddStageClearData({10002, 1}));
    EXPECT_FALSE(Save().GameCache().IsDirty);
    // 10001 has no record of its own, but lies before the last finished stage and counts with the
    // full grade of 3.
    for (const auto [stage, grade] : {std::pair{10001, 3}, {10002, 2}, {10003, 0}})
        EXPECT_EQ(Save().GetStageClearGrade(StageModeType::Normal, stage), grade) << stage;

    Save().SetClearGachaStage(10001);
    Save().SetClearGachaStage(0);
    // 10001 has been claimed, and the later 0 must not undo that. 10003 is not finished yet, which
    // leaves 10002.
    for (const int stage : {10001, 10002, 10003}) EXPECT_EQ(Save().IsStageClearGachaReward(stage), stage == 10002);
    Save().SetFinalStage(10004);
    EXPECT_EQ(Save().GetBestStageNormal(), 10004) << "the last stage is offered again";
}

// The first loss on a stage counts as 0 and the next as 1. Changing the stage or winning starts
// again at 0.
TEST_F(CachingManagerRulesTest, DefeatsCountFromTheSecondOnOneStage) {
    for (const auto [result, stage, defeats] : {std::tuple{kStageLost, 1, 0},
                                                {kStageLost, 1, 1},
                                                {kStageLost, 1, 2},
                                                {kStageLost, 2, 0},
                                                {kStageLost, 2, 1},
                                                {kStageWon, 2, 0}}) {
        Save().SetConsDefeat(result, stage);
        EXPECT_EQ(Save().GetConsDefeats(), defeats);
    }
}

TEST_F(CachingManagerRulesTest, TheChallengeBeginsAnewEachWeekAndItsScheduleAfterFifty) {
    const int64_t endOfWeek50 = 1'604'502'000 + 50 * kWeek;
    // The refresh comes first, so that the stage is chosen from the schedule of the current week.
    const auto stageOfStep = [](int step) {
        Save().ChallengeInfoExpireRefrsh();
        Save().SetLastSelectStage(StageModeType::Challenge, step);
        return Save().GetLastSelectStage().index;
    };
    SetDate(endOfWeek50 - 1);
    EXPECT_EQ(stageOfStep(1), 20031);
    // Two steps from 1 would lead to 3, but maxChallengeStep holds it at 2.
    Save().SetChallengeStep();
    Save().SetChallengeStep();
    Save().SetChallengeInfo(endOfWeek50, 2, {{.rank = 2}, {.rank = 1}});
    EXPECT_EQ(stageOfStep(2), 20002);
    EXPECT_EQ(Save().GetChallengeStep(), 2);
    // The ranking was handed over with rank 2 first, so it has been put in order.
    EXPECT_EQ(Save().GetLastChallengeInfo().ranking.at(0).rank, 1);

    // The week ends at this very second. Row 50 is the schedule's last, so it goes back to row 1,
    // while the step and the old ranking are dropped.
    SetDate(endOfWeek50);
    EXPECT_EQ(stageOfStep(1), 20011);
    EXPECT_EQ(Save().GetChallengeStep(), 1);
    EXPECT_EQ(Save().GetChallengeEndTime(), endOfWeek50 + kWeek);
    EXPECT_TRUE(Save().GetLastChallengeInfo().ranking.empty());
}

// Blanks are trimmed, the entry that is no number is dropped, and the 5 that is already there is
// not added again.
TEST_F(CachingManagerRulesTest, NewLessonsAreAddedToTheStoredOnes) {
    std::string& stored = Save().GameCache().userCache.user.tutorials;
    stored = " 3, 5 ,x,7";
    Save().AddTutorialCache(std::array{5, 8});
    EXPECT_EQ(stored, "3,5,7,8");
}

// Logging changes no amounts: the total is the 1500 held at that moment, not 2000. A quantity of
// 0, item 5 and the unknown 99 leave no entry.
TEST_F(CachingManagerRulesTest, GoodsAreLoggedWithTheirNewTotal) {
    Save().AddGoldCount(1500);
    for (const auto [item, quantity] : {std::pair{10, 500}, {10, 0}, {5, 1}, {99, 1}})
        Save().AddCommonItemLogCache(LogSubType::STAGE_END, item, quantity);
    ASSERT_EQ(Save().LogsCache().commons.size(), 1);
    const CommonLogData& entry = Save().LogsCache().commons[0];
    EXPECT_EQ(std::tuple(entry.date, entry.type, entry.subType, entry.quantity, entry.total),
              std::tuple(kNow, 3, 3, 500, 1500));

    // A message of 250 characters is cut to 200.
    Save().AddSaveFailLogCache(std::string(250, 'x'));
    EXPECT_EQ(Save().LogsCache().savefailLogs.at(0).msg.size(), 200);
    Save().AddShopLogCache({.pDate = 5});
    EXPECT_EQ(Save().LogsCache().GetShopLog().at(0).date, 5);
}

} // namespace
} // namespace game
