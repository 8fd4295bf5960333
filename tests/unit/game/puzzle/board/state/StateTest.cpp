/*
 * Checks the conditions that hold a board busy and the counting of a round's goals. A
 * ConditionHold sets a bit and gives it back on release, counted or plain, and a hold from before
 * a Reset must not touch what was set after it. The goal tests fill mLevel, pass it to mState and
 * then report collected blocks by their own number and that of their family.
 */
#include "engine/core/Log.h"
#include "support/BoardTest.h"

namespace game {
namespace {

using BoardConditionsTest = EngineTest;
using enum PBCondiType;

TEST_F(BoardConditionsTest, ACountedBitClearsWithItsLastHolderAndAPlainOneWithItsFirst) {
    BoardConditions conditions;
    ConditionHold holds[] = {conditions.HoldARC(Rearranging), conditions.HoldARC(Rearranging),
                             conditions.Hold(TileExploed), conditions.Hold(TileExploed)};
    holds[0].Release();
    // A second release of the same hold must do nothing, or it would use up the count of holds[1].
    holds[0].Release();
    holds[2].Release();
    EXPECT_TRUE(conditions.HasPBCondition(Rearranging));
    EXPECT_FALSE(conditions.HasPBCondition(TileExploed));
    // Assigning an empty hold releases the old one, here the last on this bit.
    holds[1] = {};
    EXPECT_FALSE(conditions.HasPBCondition(Rearranging));
    EXPECT_EQ(conditions.Describe(), "");
}

TEST_F(BoardConditionsTest, AHoldFromTheLastLevelTakesNothingFromThisOne) {
    BoardConditions conditions;
    ConditionHold old = conditions.HoldARC(Rearranging);
    conditions.Reset();
    conditions.AddPBConditionARC(Rearranging);
    old.Release();
    EXPECT_TRUE(conditions.HasPBCondition(Rearranging));
    // The bit goes with this one removal, so the old hold left no count behind.
    EXPECT_TRUE(conditions.RemovePBConditionARC(Rearranging));
}

TEST_F(BoardTest, TheWatchdogNamesWhoHoldsTheBoardOnce) {
    Begin("rr");
    std::vector<std::string> lines;
    const LogListener listener([&](LogLevel, std::string_view line) { lines.emplace_back(line); },
                               LogListener::Terminal::Silenced);
    const ConditionHold forgotten = Board().Conditions().HoldARC(Rearranging);
    TickFor(19);
    EXPECT_TRUE(lines.empty());
    // By now 49 seconds have passed. One line is expected, which names the source file that took
    // the hold and is not repeated while the hold lasts.
    TickFor(30);
    ASSERT_EQ(lines.size(), 1);
    EXPECT_NE(lines[0].find("StateTest.cpp"), std::string::npos) << lines[0];
}

class GameStateTest : public GameTest {
protected:
    void Ask(int collect, int amount, bool isBase) {
        auto goal = std::make_shared<CollectBlockGoal>();
        goal->collect = collect;
        goal->amount = amount;
        goal->isBase = isBase;
        mLevel.goals.push_back(goal);
        // Hands over the whole level again after each added goal, so goals are asked for before
        // anything is counted.
        mState.SetGoals(mLevel);
    }
    Level mLevel;
    GameState mState;
};

TEST_F(GameStateTest, AFamilyGoalCountsAllItsKindsAndABlockGoalOnlyItsOwn) {
    Ask(401, 3, true);
    Ask(403, 1, false);
    mState.GoalCollectCount(105, 105);
    mState.GoalCollectCount(402, 401);
    mState.GoalCollectCount(403, 401);
    // 402 and 403 both count for family 401, which makes two of three. 105 belongs to another
    // family and adds nothing.
    EXPECT_EQ(mState.GetCollectBlockAmount(402, true), 2);
    EXPECT_EQ(mState.GetCollectBlockAmount(105, true), 0);
    EXPECT_EQ(mState.TryGoalCollectable(401, 402), mLevel.goals[0].get());
    EXPECT_EQ(mState.TryGoalCollectable(401, 403), mLevel.goals[1].get()) << "the block that has met it still flies";
    EXPECT_EQ(mState.TryGoalCollectBlocks(GameState::Which::Incomplete).size(), 1);
    EXPECT_FALSE(mState.CheckCollectGoalsComplete(mLevel));

    // The third of the family completes the first goal. It is also the second 403 where one was
    // asked for, so the block goal no longer accepts any.
    mState.GoalCollectCount(403, 401);
    EXPECT_FALSE(mState.TryGoalCollectable(401, 403));
    EXPECT_TRUE(mState.CheckCollectGoalsComplete(mLevel));
}

} // namespace
} // namespace game
