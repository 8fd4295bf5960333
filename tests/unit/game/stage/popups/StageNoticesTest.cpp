// The popups that tell something and ask for no decision about the stage.

#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/stage/popups/GoalCounts.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "game/stage/popups/UIRegenLevelPopup.h"
#include "game/stage/popups/UIWindowDialogStageEventCacel.h"
#include "support/WindowTest.h"

namespace game {
namespace {

constexpr int kRed = 105;
constexpr int kBlue = 101;
constexpr int kCrate = 401;
constexpr int kUnknownBlock = 99999;

// Builds a goal for one kind of block. The template argument allows a derived goal, which the code
// under test treats differently although it carries the same numbers.
template <class Kind = CollectBlockGoal> std::shared_ptr<Kind> Collect(int blockId, int amount) {
    auto goal = std::make_shared<Kind>();
    goal->collect = blockId;
    goal->amount = goal->totalCount = amount;
    return goal;
}

TEST(GoalCounts, OfSeveralLevelsAddUpInTheirOrder) {
    Level level;
    level.goals = {Collect(kRed, 5), std::make_shared<ReachScoreGoal>(),
                   Collect<DestroyAllProliferationGoal>(kCrate, 9)};
    GoalCounts counts{{kBlue, 1}};
    // The second call adds to the first: red becomes 5 + 5 = 10, while blue keeps its place in
    // front. The score goal names no block and leaves no entry, and the spreading goal enters with
    // 0 instead of its 9.
    AddGoalsOfLevel(counts, level);
    AddGoalsOfLevel(counts, level);
    EXPECT_EQ(counts, (GoalCounts{{kBlue, 1}, {kRed, 10}, {kCrate, 0}}));
}

TEST(GoalCounts, WhatRemainsLeavesOutWhatIsDone) {
    // Reports four collected of whatever block is asked for.
    struct FourOfEach final : GoalProgress {
        int Score() const override { return 0; }
        int GetCollectBlockAmount(int /*blockID*/, bool /*isBaseID*/) const override { return 4; }
    };
    const auto done = Collect(kBlue, 4);
    const auto open = Collect(kRed, 10);
    const auto spreading = Collect<DestroyAllProliferationGoal>(kCrate, 9);
    const std::vector<CollectBlockGoal*> goals{done.get(), open.get(), spreading.get()};
    // Blue has 4 of 4 and drops out; red lacks 10 - 4 = 6. For the spreading goal the function
    // given last decides, here 2, and not its amount of 9.
    EXPECT_EQ(RemainingGoals(goals, FourOfEach(), [](int) { return 2; }), (GoalCounts{{kRed, 6}, {kCrate, 2}}));
    // Once that function returns 0, the spreading goal is done as well.
    EXPECT_EQ(RemainingGoals(goals, FourOfEach(), [](int) { return 0; }), (GoalCounts{{kRed, 6}}));
}

class StageNoticesTest : public WindowTest {
protected:
    UIMissionAlarmPopup& Announce(int16_t difficulty) {
        // Both goals are gone when this function returns, so the popup can read them only during
        // OpenPopup.
        const auto unknown = Collect(kUnknownBlock, 3);
        const auto red = Collect(kRed, 24);
        UIMissionAlarmPopup& popup = *Windows().OpenModalWindow<UIMissionAlarmPopup>();
        // Note makes a callback that writes its word into the diary, and TakeDiary reads the diary
        // and empties it.
        popup.OpenPopup(difficulty, {unknown.get(), red.get()}, Note("play"));
        return popup;
    }

    UIRegenLevelPopup& Shuffle() {
        UIRegenLevelPopup& popup = *Windows().OpenModalWindow<UIRegenLevelPopup>();
        popup.OpenPopup(Note("begin"), Note("closed"));
        return popup;
    }
};

TEST_F(StageNoticesTest, TheAlarmShowsTheKnownGoalsAndClosesByItself) {
    const std::pair<int16_t, float> kSecondsByDifficulty[] = {{2, 2}, {1, 1.5f}, {0, 1.5f}};
    for (const auto& [difficulty, seconds] : kSecondsByDifficulty) {
        SCOPED_TRACE(difficulty);
        const UIMissionAlarmPopup& popup = Announce(difficulty);
        // Stops a tenth of a second before the popup's time is up, when it still shows and nothing
        // has been called.
        TickFor(seconds - 0.1f);
        // The unknown block comes first in the list but takes no place, so red moves up into the
        // first one and the second stays hidden.
        EXPECT_EQ(TextOf(popup, "goal_1/count"), "24");
        EXPECT_FALSE(PartOf(popup, "goal_2").IsActive());
        EXPECT_EQ(Shows("Hard"), difficulty == 1);
        EXPECT_EQ(Shows("Boss"), difficulty == 2);
        EXPECT_EQ(TakeDiary(), "");
        Settle();
        EXPECT_EQ(TakeDiary(), "play");
    }
}

TEST_F(StageNoticesTest, AnImpatientPlayerBeginsSoonerAndOnlyOnce) {
    for (const bool taps : {true, false}) {
        const UIMissionAlarmPopup& popup = Announce(0);
        Settle();
        taps ? Tap(popup, "frame") : PressBack();
        EXPECT_EQ(TakeDiary(), "play");
        // Longer than the 1.5 seconds after which the popup would have closed by itself, so its
        // timer must not call a second time.
        TickFor(2);
        EXPECT_EQ(TakeDiary(), "");
    }
}

TEST_F(StageNoticesTest, TheShuffleCountsItsDotsUntilTheBoardIsDone) {
    UIRegenLevelPopup& popup = Shuffle();
    TickFor(0.2f);
    EXPECT_EQ(TakeDiary(), "begin");
    // The readings are 0.4 seconds apart. Each finds one more dot, until the fourth begins again
    // with one.
    for (const std::string_view words : {"Shuffling.", "Shuffling..", "Shuffling...", "Shuffling."}) {
        EXPECT_EQ(TextOf(popup, "words"), words);
        TickFor(0.4f);
    }
    popup.CloseTrigger();
    Settle();
    EXPECT_EQ(TakeDiary(), "closed");
}

TEST_F(StageNoticesTest, TheShuffleBeginsHoweverSoonItsNoteIsClosed) {
    // The key comes before the popup has had a tick to report its begin. Both callbacks still run,
    // only in reverse order, so whoever waits for the begin is not left waiting.
    Shuffle().OnKeyEscapeExcute();
    Settle();
    EXPECT_EQ(TakeDiary(), "closed begin");
}

TEST_F(StageNoticesTest, AnEventWarningIsAnsweredOnce) {
    const std::pair<std::string_view, std::string_view> kCases[] = {
        {"confirm", "yes"}, {"cancel", "no"}, {"close", "no"}, {"back key", "no"}};
    // The count starts at 0, the one case in which no number is shown.
    for (int count = 0; const auto& [way, answer] : kCases) {
        SCOPED_TRACE(way);
        const auto* dialog =
            UIWindowDialogStageEventCacel::Open("Hunt", "Sure?", "special_bomb", count, [this](auto click) {
                // Note only makes the callback, and the last pair of brackets calls it at once.
                // Any click other than Confirm is a no.
                Note(click == DialogButtonClickType::Confirm ? "yes" : "no")();
            });
        Settle();
        EXPECT_EQ(Shows(fmt::format("x{}", count)), count > 0);
        // Nothing settles between the two answers, so the second meets a dialog that is already
        // closing. A second word in the diary would give it away.
        for (int twice = 0; twice < 2; ++twice) way == "back key" ? PressBack() : Tap(*dialog, way);
        Settle();
        EXPECT_EQ(TakeDiary(), answer);
        ++count;
    }
}

} // namespace
} // namespace game
