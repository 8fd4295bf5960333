/*
 * Checks two parts of the goal display by themselves: an element that finds out from the game
 * state whether its goal is met, and the flight that brings a piece to its goal.
 */
#include "game/stage/screen/GoalElement.h"

#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/stage/screen/spare/GoalMovement.h"
#include "support/GameTest.h"

namespace game {
namespace {

using GoalElementTest = GameTest;

TEST_F(GoalElementTest, DestroyAllIsMetWhenTheLastBlockHasGoneWhateverItsTarget) {
    constexpr int kCrate = 401;
    // A target of 0 must not count as met at the start, nor may 7 hold the goal back once the
    // blocks have gone: destroyedAllBlocks alone decides.
    for (const int target : {0, 7}) {
        const auto goal = std::make_shared<DestroyAllProliferationGoal>();
        goal->collect = kCrate;
        goal->totalCount = target;
        Level level;
        level.goals.emplace_back(goal);
        GameState state;
        state.SetGoals(level);
        GoalElement element;
        element.Fill(*goal);

        element.UpdateGoal(state);
        EXPECT_FALSE(element.IsCompleted()) << target;
        goal->destroyedAllBlocks = true;
        element.UpdateGoal(state);
        EXPECT_TRUE(element.IsCompleted()) << target;
        EXPECT_TRUE(goal->completed) << target;
    }
}

TEST_F(GoalElementTest, AThrownPieceShrinksOnItsWayAndLandsOnTheGoal) {
    SceneObject& piece = SceneObject::Create("piece");
    bool hasLanded = false;
    piece.Add<GoalMovement>().Move({-2, 5}, [&] { hasLanded = true; });
    TickFor(0.5f);
    // The piece is below its full size in flight and exactly at 1 again on landing.
    EXPECT_LT(piece.Scale().x, 0.9f);
    ASSERT_TRUE(TickUntil([&] { return hasLanded; }, 1));
    EXPECT_LT(Distance(piece.Position(), {-2, 5}), 0.001f);
    EXPECT_EQ(piece.Scale().x, 1);
}

} // namespace
} // namespace game
