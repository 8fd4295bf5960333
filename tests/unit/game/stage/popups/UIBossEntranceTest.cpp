/*
 * Checks how a boss is introduced: while the mission popup presents him, his figure on the board
 * is hidden and the stage title is away, and by the first move both are back. The tests enter a
 * stage, look in the middle of the introduction and again once a move is awaited.
 */
#include "game/stage/popups/UIBossEntrance.h"

#include "game/puzzle/blocks/bosses/BossBlock.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "support/StageTest.h"

namespace game {
namespace {

constexpr int kFoxAndDuck = 10084;

class UIBossEntranceTest : public StageTest {
protected:
    static bool IsInHisCells() {
        // Needs a boss on the board, as front() of an empty list is undefined.
        return BossesOn(Board()).front().piece->Object().FindChild("figure", Depth::Children)->IsActive();
    }
};

TEST_F(UIBossEntranceTest, HeIsSeenInOnePlaceAtATimeAndTheGoalsAreBackForTheFirstMove) {
    // Waiting, skipping and restarting have to lead to the same state.
    const std::pair<std::string_view, std::function<void()>> kEndings[] = {
        {"he has said it all", [] {}},
        {"a tap", [] { Tap(*Shown<UIMissionAlarmPopup>(), "dim"); }},
        {"a restart", [] { Stage().RestartGame(); }},
    };
    for (const auto& [ending, end] : kEndings) {
        SCOPED_TRACE(ending);
        EnterStage(kFoxAndDuck);
        TickFor(1);
        EXPECT_TRUE(Shows("Fox"));
        EXPECT_FALSE(Shows("Stage 84"));
        EXPECT_FALSE(IsInHisCells());

        end();
        WaitForMove();
        Settle();
        EXPECT_FALSE(Shows("Fox"));
        EXPECT_TRUE(Shows("Stage 84"));
        EXPECT_TRUE(IsInHisCells());
    }
}

TEST_F(UIBossEntranceTest, OneWhoWaitsInALaterPhaseComesToo) {
    EnterStage({.drawing = "goals: fox\n A: fox, 5 hits\n bbgg\n AAyb\n AAyb\n =====\n 1111\n rrby\n bgyr",
                .stage = kFoxAndDuck});
    ASSERT_TRUE(TickUntil([] { return Shows("Fox"); }, kPatienceSeconds));
    WaitForMove();
    Settle();
    EXPECT_TRUE(IsInHisCells());
}

} // namespace
} // namespace game
