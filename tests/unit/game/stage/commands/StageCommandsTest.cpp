/*
 * Runs the commands that begin, restart and end a stage, open a chest and spend helpers, and
 * checks what they leave in the save: goods, hearts, grades, try counts and log rows. Stage ends
 * go through SettleStageEnd, whose result lists what was paid; the others are sent as messages.
 * Where a change has to last, RestartSave comes between the command and the check, so that a value
 * held in memory alone would be lost.
 */
#include "game/analytics/LogManager.h"
#include "game/frame/LocalPrefs.h"
#include "game/save/SaveFiles.h"
#include "game/scenes/Messages.h"
#include "game/stage/commands/SkillItemUse.h"
#include "game/stage/commands/StageChest.h"
#include "game/stage/commands/StageEnd.h"
#include "game/stage/commands/StageStart.h"
#include "game/stage/spare/StageStarGacha.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/StageTest.h"

namespace game {
namespace {

constexpr int kHammer = 1011;

class StageCommandsTest : public StageTest {
protected:
    // Wins with exactly the points that the given number of stars needs, counted from 1. Ten of
    // them come as event score, so a settlement that left those out would fall below the threshold
    // and give a star less.
    static UIGameReultData Win(int16_t stage, int stars) {
        const int score = TableStore::GetData<NormalStageTable>(stage)->starScore.at(stars - 1);
        return SettleStageEnd({.stageId = stage, .result = kStageWon, .score = score - 10, .eventScore = 10});
    }

    /// "8x2 10x65"
    static std::string Received(const UIGameReultData& result) {
        // The words keep the order of the result's list, so a comparison checks the order of the
        // rewards as well as their amounts.
        std::vector<std::string> words;
        for (const RewardItem& item : result.mReceived)
            words.push_back(fmt::format("{}x{}", item.itemId, item.quantity));
        return fmt::format("{}", fmt::join(words, " "));
    }

    static std::vector<LogSubType> Logged() {
        std::vector<LogSubType> reasons;
        for (const CommonLogData& row : Save().LogsCache().commons)
            reasons.push_back(static_cast<LogSubType>(row.subType));
        return reasons;
    }
};

TEST_F(StageCommandsTest, ATryCostsAHeartOnlyPastTheGateAndWithoutEndlessHearts) {
    const int hearts = Save().GetTotalHeartCount();
    Send(StageStartMsg{.stageId = 10001});
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts);

    PassTheGate();
    Send(StageStartMsg{.stageId = 10020});
    // A restart is a try of its own and costs a second heart.
    Send(StageRestartMsg{.stageId = 10020});
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts - 2);

    Save().AddItem(Tables().ContentsConf()->heartUnlimit, 1);
    // With endless hearts running, the count stays at the two already spent.
    Send(StageStartMsg{.stageId = 10020});
    EXPECT_EQ(Save().GetTotalHeartCount(), hearts - 2);
}

TEST_F(StageCommandsTest, NoHeartComesBackForATryThatCostNone) {
    PassTheGate();
    // Endless hearts may end during the advertisement before the stage.
    Save().AddItem(GoodsType::Heart, -Save().GetTotalHeartCount());
    // The purse is empty, so this try cannot have taken a heart. Giving one back regardless would
    // leave 1.
    Send(StageStartMsg{.stageId = 10020});
    Save().ReturnHeartOfStage();
    EXPECT_EQ(Save().GetTotalHeartCount(), 0);
}

TEST_F(StageCommandsTest, OnlyTriesOfAnUnclearedStageAreCountedAndARestartGivesOneUp) {
    Save().SetFinalStage(10002);
    // Stage 10002 is the final stage reached, so this is a replay, and the challenge stage after
    // it is no normal try either. Neither is counted.
    Send(StageStartMsg{.stageId = 10002});
    Send(StageStartMsg{.mode = StageModeType::Challenge, .stageId = 20001});
    EXPECT_EQ(Save().GetTryCount(), 0);

    // Stage 10003 is still uncleared, so this try counts.
    Send(StageRestartMsg{.stageId = 10003});
    EXPECT_EQ(Save().GetTryCount(), 1);
    EXPECT_EQ(Save().LogsCache().newPlays.at(0).result, kStageGivenUp);
    using enum LogSubType;
    // The last two rows both come from the restart, which ends the running try before it begins
    // the new one.
    EXPECT_EQ(Logged(), (std::vector{STAGE_START, STAGE_START, STAGE_END, STAGE_START}));
}

/// Without a heart spent on the try, the purse is full.
TEST_F(StageCommandsTest, TheResultShowsNoHeartThatAFullPurseHasNoRoomFor) {
    Save().SetFinalStage(10009);
    EXPECT_EQ(Win(10010, 1).mHartCount, 0);
    // One missing heart makes room for the one that a first clear gives.
    Save().AddItem(GoodsType::Heart, -1);
    EXPECT_EQ(Win(10011, 1).mHartCount, 1);
}

TEST_F(StageCommandsTest, AFirstClearPaysAllAndAReplayOnlyGoldAndNewStars) {
    Save().SetFinalStage(10009);
    // Makes room in the purse, or the heart of the first clear would not show in the totals.
    Save().AddItem(GoodsType::Heart, -2);
    const auto goods = [] {
        return std::array{Save().GetItemCount(GoodsType::Heart), Save().GetItemCount(GoodsType::Diamond),
                          Save().GetItemCount(GoodsType::Star), Save().GetItemCount(GoodsType::Gold)};
    };
    const auto [hearts, diamonds, stars, gold] = goods();
    LogManager::GetLogValue().StageLimitAdd(4);

    const UIGameReultData first = Win(10010, 2);
    EXPECT_TRUE(first.mFirstClear);
    EXPECT_EQ(first.mHartCount, 1);
    // Item 6 is diamonds, 8 is stars and 10 is gold. The heart is told apart from these, in
    // mHartCount.
    EXPECT_EQ(Received(first), "6x5 8x2 10x135");
    // One star is fewer than the two already held, so none is paid. The gold follows the stars of
    // this try, not the best ones.
    EXPECT_EQ(Received(Win(10010, 1)), "10x125");
    // The third star is the only new one.
    EXPECT_EQ(Received(Win(10010, 3)), "8x1 10x150");
    EXPECT_EQ(Received(Win(10010, 3)), "10x150");

    RestartSave();
    // The gold of all four wins is 135 + 125 + 150 + 150 = 560; the stars are 2 + 1.
    EXPECT_EQ(goods(), (std::array{hearts + 1, diamonds + 5, stars + 3, gold + 560}));
    EXPECT_EQ(Save().GetBestClearStageNormal(), 10010);
    // The win with one star in between has not lowered the grade.
    EXPECT_EQ(Save().GetStageClearGrade(StageModeType::Normal, 10010), 3);
}

TEST_F(StageCommandsTest, AFirstClearBringsAResidentHomeOnce) {
    for (const bool isReplay : {false, true}) {
        EXPECT_EQ(Win(10012, 1).mPimIndex, isReplay ? 0 : 4001);
        // Still one after the replay: the resident is neither added nor logged a second time.
        EXPECT_EQ(Save().GameCache().worldCache.pims.size(), 1);
        EXPECT_EQ(std::ranges::count(Logged(), LogSubType::VERIROD_GET), 1);
    }
}

TEST_F(StageCommandsTest, ALossPaysNothingAndLeavesItsRows) {
    const int64_t gold = Save().GetGoldCount();
    // The high score is there to show that the result decides about the pay, not the points.
    EXPECT_EQ(Received(SettleStageEnd({.stageId = 10001, .result = kStageLost, .score = 99999})), "");
    // The rows have to be written before the save is opened again, or the checks below could miss
    // them.
    Save().WaitForWrites();
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), gold);
    EXPECT_EQ(Save().GetBestClearStageNormal(), 0);
    EXPECT_EQ(Logged(), std::vector{LogSubType::STAGE_END});
    EXPECT_EQ(Save().LogsCache().newPlays.at(0).starScore, 99999);
}

TEST_F(StageCommandsTest, AChallengeStagePaysTrophiesInsteadOfStarsAndTheLastStageMakesItsGuideDue) {
    const auto last = static_cast<int16_t>(Save().GetNormalMaxStage());
    Win(last - 1, 1);
    EXPECT_FALSE(LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_CHALLENGEMODE_START, false));
    Win(last, 1);
    EXPECT_TRUE(LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_CHALLENGEMODE_START, false));

    // A score of 25 passes the thresholds 10 and 20 but not 30, which makes two trophies. They are
    // missing from the list of rewards, which holds only the 60 gold.
    AddContent("tables/stage_special.csv", "index,stage,gold,starScore\n20001,10001,60,\"{10,20,30}\"\n");
    ReloadContent();
    const StageEndMsg won{.mode = StageModeType::Challenge, .stageId = 20001, .result = kStageWon, .score = 25};
    EXPECT_EQ(Received(SettleStageEnd(won)), "10x60");
    EXPECT_EQ(Save().GetTrophyCount(), 2);
    EXPECT_EQ(Save().GetStageGrade(), 1);
    EXPECT_EQ(Save().GetBestClearStageNormal(), last);
}

TEST_F(StageCommandsTest, AChestOpensOnceAfterItsStageAndIsWrittenAtOnce) {
    const StageClearGachaRewardMsg chest{10015, kHammer, 2};
    const int64_t hammers = Save().GetItemCount(kHammer);
    EXPECT_FALSE(Send(chest));
    Save().SetFinalStage(10015);
    EXPECT_TRUE(Send(chest));
    // Nothing waits for the writes here: the opened chest and its hammers have to be in the save
    // as soon as the command returns.
    RestartSave();
    EXPECT_FALSE(Send(chest));
    EXPECT_EQ(Save().GetItemCount(kHammer), hammers + 2);
}

TEST_F(StageCommandsTest, HelpersAreSpentOneByOne) {
    Send(StageStarGhacaRewardMsg{kHammer, 3});
    const int64_t hammers = Save().GetItemCount(kHammer);
    ASSERT_GE(hammers, 3);
    // The same helper twice in one message costs two, and the single use after it a third.
    Send(SkillItemUseMsg{{kHammer, kHammer}, 10009});
    Send(UsingSkillItemMsg{kHammer, 10009});
    RestartSave();
    EXPECT_EQ(Save().GetItemCount(kHammer), hammers - 3);
}

} // namespace
} // namespace game
