/*
 * Moves the camera between the two phases of a board and checks where it comes to rest. Both
 * phases are 3 rows high, so the camera's middle row is 4 in the lower one, which is played first,
 * and 1 in the upper one.
 */
#include "support/BoardTest.h"

#include "engine/scene/SceneObject.h"

namespace game {
namespace {

class PuzzleBoardScrollerTest : public BoardTest {
protected:
    PuzzleBoardScrollerTest() { Begin("bbg\ngyb\nygy\n=====\n111\nrrb\nbgy"); }
    int RowInTheMiddle() const { return Grid().NearestCell(PuzzleCamera::GetPosition()).y; }
    // The reds lie under two of the three crates. Breaking those opens the way up, and phase 2
    // begins.
    void BreakTheDam() {
        Tap({0, 4});
        ASSERT_TRUE(TickUntil([this] { return Board().GetCurrentPhaseNum() == 2; }));
    }
};

TEST_F(PuzzleBoardScrollerTest, ABlockThatRisesThroughTheDamTakesTheCameraUp) {
    EXPECT_EQ(RowInTheMiddle(), 4);
    Tap({0, 0});
    EXPECT_EQ(mRound.limit, 100) << "that phase is not played yet";

    BreakTheDam();
    TickFor(PuzzleCamera::kNextPhaseSeconds + 1);
    EXPECT_EQ(RowInTheMiddle(), 1);
    EXPECT_EQ(Shown().find_first_of(".1"), std::string::npos) << "the rest of the dam has gone: " << Shown();
    Tap({0, 0});
    // Two moves are paid for: the one that broke the dam and this one. The same tap was free
    // before the pan.
    EXPECT_EQ(mRound.limit, 98);
}

// The restart comes half a second into the pan upwards. After it the camera starts at the top and
// pans down, and phase 1 must be the only one announced: a 2 would come from the interrupted pan.
TEST_F(PuzzleBoardScrollerTest, ARestartDuringAPanLeavesNothingOfIt) {
    struct Phases : Referable {
        void Hear(int phase) { started.push_back(phase); }
        std::vector<int> started;
    } phases;
    BreakTheDam();
    TickFor(0.5f);
    mRound.Restart();
    Board().Events().Add<BoardPhaseStarted, &Phases::Hear>(phases);
    EXPECT_EQ(RowInTheMiddle(), 1) << "it opens on the last phase";
    TickFor(4);
    EXPECT_EQ(phases.started, std::vector{1});
    EXPECT_EQ(RowInTheMiddle(), 4);
    EXPECT_EQ(Shown(), "bbg/gyb/ygy/111/rrb/bgy");
}

// The second shake starts while the first is running, so it must not take a shaken position for
// the place of rest. Closing the level has to bring the camera back within one frame.
TEST_F(PuzzleBoardScrollerTest, ShakesEndWhereTheyBeganAlsoWhenTheLevelCloses) {
    const Vec2 rest = PuzzleCamera::GetPosition();
    PuzzleCamera::DOCameraShake(2);
    PuzzleCamera::DOBombExplosionShake(BlockSubType::LargeBomb, 0);
    Tick(3);
    EXPECT_GT(Distance(PuzzleCamera::GetPosition(), rest), 0);
    EXPECT_LT(Distance(PuzzleCamera::GetPosition(), rest), kCellSize / 2);
    Board().CloseLevel();
    Tick();
    EXPECT_NEAR(Distance(PuzzleCamera::GetPosition(), rest), 0, 1e-6);
}

} // namespace
} // namespace game
