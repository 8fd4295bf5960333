/*
 * Follows the hare from its wind-up, when the board goes dark, to its landing on a target. It
 * covers what is flattened or pushed aside there, when the hare stays put, and what happens if the
 * hare or its target goes before the jump.
 */
#include "support/BossTest.h"

namespace game {
namespace {

class TivvexBossBlockTest : public BossTest {
protected:
    // The dark is known by its drawing order alone, so a change of that order must be made here
    // too.
    bool IsDark() const {
        constexpr int kOrderOfTheDark = 135;
        const auto pictures = Board().Object().FindAllBelow<SpriteRenderer>(Inactive::Skip);
        return std::ranges::any_of(pictures, [](const auto* picture) { return picture->Order() == kOrderOfTheDark; });
    }
};

// The bomb at 3,0 is the target. Landing there covers 3,0 to 4,1: the bomb, a b, a g and the o,
// which is the stranger.
constexpr std::string_view kMeadow = "AAr*b \n AAbgo";

TEST_F(TivvexBossBlockTest, ItFlattensTheBombAndAllButAStrangersColour) {
    BeginWith("hare, 3 hits", kMeadow);
    const Ref<Tile> stranger = At({4, 1});
    LetItAct();
    EXPECT_EQ(mBoss->GetCell(), (Cell{3, 0}));
    EXPECT_EQ(CountOf(kBomb), 0);
    // Seven pieces less the three flattened: the hare, the stranger and the two blocks between old
    // and new place remain.
    EXPECT_EQ(Grid().GetAvailableCenterTiles().size(), 4U);
    ASSERT_TRUE(stranger);
    // The stranger ends up in one of the two columns that the hare has left.
    EXPECT_LT(Grid().NearestCell(stranger->GetPosition()).x, 2);
    EXPECT_EQ(mBoss->CurrentShield(), 2) << "the bomb went off";
    EXPECT_EQ(mRound.state.score, 0);
    Tick(30);
    EXPECT_FALSE(IsDark());
}

TEST_F(TivvexBossBlockTest, OneThatHuntsFlasksLeavesBombsAlone) {
    BeginWith("hare, hunts f", "AA*fgb \n AAbygr");
    const Ref<Tile> flask = At({3, 0});
    LetItAct();
    EXPECT_FALSE(flask);
    EXPECT_EQ(CountOf(kBomb), 1);
}

TEST_F(TivvexBossBlockTest, ItStaysWithoutPreyOrRoom) {
    // The bomb at 3,0 is prey, but holes on both sides leave no room for two by two cells. Once it
    // is destroyed there is no prey at all, and the hare stays again.
    BeginWith("hare", "AA#*# \n AA#r#");
    LetItAct();
    EXPECT_EQ(CountOf(kBomb), 1);
    Board().DestroyTile(At({3, 0}), Scoring::Unscored);
    LetItAct();
    EXPECT_EQ(mBoss->GetCell(), (Cell{0, 0}));
}

TEST_F(TivvexBossBlockTest, BeatenInItsWindUpItLeavesNoDark) {
    BeginWith("hare", kMeadow);
    const Ref<Tile> bomb = At({3, 0});
    // Read before the wind-up, which may change the order of the target; being beaten must restore
    // it.
    const int usualOrder = bomb->MainSprite()->Order();
    Provoke();
    Tick(20);
    ASSERT_TRUE(IsDark());
    Strike(mBoss);
    Settle();
    Tick(30);
    EXPECT_FALSE(IsDark());
    EXPECT_EQ(bomb->MainSprite()->Order(), usualOrder);
}

TEST_F(TivvexBossBlockTest, ItSparesTheNextLifeOfItsTarget) {
    BeginWith("hare", kMeadow);
    Provoke();
    Board().DestroyTile(At({3, 0}), Scoring::Unscored);
    Tick();
    // Made after the target has gone but before the landing. Should one of these bombs reuse the
    // target's object, the hare must still not take it for its prey: it lands at 3,0 and all four
    // remain.
    for (int i = 0; i < 4; ++i) Grid().CreateTileFromIndex(Grid().GetTilePos({0, 2 + i}), kBomb, 0, Fx::Hidden);
    Settle();
    EXPECT_EQ(mBoss->GetCell(), (Cell{3, 0}));
    EXPECT_EQ(CountOf(kBomb), 4);
}

TEST_F(TivvexBossBlockTest, ItPushesABalloonAside) {
    BeginWith("hare", "AAr*i \n AAbgy");
    const Ref<Tile> balloon = At({4, 0});
    // A balloon under the landing place is moved, not flattened, so the reference must stay valid.
    LetItAct();
    EXPECT_EQ(mBoss->GetCell(), (Cell{3, 0}));
    ASSERT_TRUE(balloon);
    EXPECT_LT(Grid().NearestCell(balloon->GetPosition()).x, 2);
}

} // namespace
} // namespace game
