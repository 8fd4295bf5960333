/*
 * Covers what bosses have in common: counting hits, announcing and timing an attack, the checks
 * when a level begins, and the goal they fulfil. Single tests strike a boss or end turns directly
 * and read its state. The parameterised ones put nine different bosses into an arena and play at
 * random, once calmly and once with taps that do not wait.
 */
#include "engine/render/Sprite.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "support/BossTest.h"
#include "support/Soak.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using BossBlockTest = BossTest;

// No two like colours touch, so the drawing offers no group to pop and the boss is hit only by
// what a test does.
constexpr std::string_view kRoom = "AArbg \n AAbgy \n rbgyr \n gyrbg \n rbgyr";

TEST_F(BossBlockTest, ItCountsItsHitsDownAndLooksEverWorse) {
    BeginWith("fox, 10 hits", kRoom);
    std::string looks;
    for (int left = 10; left > 0; --left) {
        ASSERT_TRUE(mBoss);
        EXPECT_EQ(mBoss->Object().FindBelow<TileTextRenderer>(Inactive::Skip)->GetShieldCount(), left);
        // The letter after "fox_" in the sprite's name is the look. With 10 hits it is a for 10 to
        // 7 left, h for 6 to 4 and d for 3 to 1.
        looks += mBoss->MainSprite()->GetSprite()->Name().substr(std::string_view("fox_").size(), 1);
        Strike(mBoss);
        Tick(30);
    }
    EXPECT_EQ(looks, "aaaahhhddd");
    EXPECT_FALSE(mBoss);
    EXPECT_EQ(mRound.flownToGoal, 1);
}

// The attack comes with the third counted move, and the omen shows after the second. Of the first
// three turns here only one counts: the second is the board's own and the third follows a strike
// on the boss.
TEST_F(BossBlockTest, OnlyThePlayersMovesThatSpareItCount) {
    BeginWith("fox, 9 hits", kRoom);
    const auto isAnnouncing = [this] { return mBoss->Object().FindChild("omen", Depth::Descendants)->IsActive(); };
    EndTurn();
    EndTurn(Mover::Board);
    Strike(mBoss);
    EndTurn();
    EXPECT_FALSE(isAnnouncing());
    EndTurn();
    EXPECT_TRUE(isAnnouncing());
    EXPECT_EQ(CountOf(kCrate), 0);

    EndTurn();
    EXPECT_EQ(CountOf(kCrate), 1);
    EXPECT_FALSE(isAnnouncing());
    // The event comes once more without a new move. Counted, it would bring the 3 down to 2.
    Board().Events().Invoke<LevelRearrangeEndEvent>(Mover::Player);
    EXPECT_EQ(mBoss->MovesUntilAttack(), 3) << "the same move was counted again";
}

TEST_F(BossBlockTest, APopBesideAnyOfItsCellsIsOneHit) {
    BeginWith("fox, 9 hits", "AAbg \n AArb \n grry");
    // Pops the reds at 2,2, 2,1 and 1,2. The last two each touch the boss, which takes 9 to 7; the
    // tapped one meets it only at a corner.
    Tap({2, 2});
    Settle();
    EXPECT_EQ(mBoss->CurrentShield(), 7);
}

TEST_F(BossBlockTest, ItSleepsInALaterPhase) {
    BeginWith("fox", "AAr \n AAb \n ___ \n ===== \n 111 \n rbg \n gyr");
    Provoke();
    // These are the three crates drawn below the divider; an attack would have added to them.
    EXPECT_EQ(CountOf(kCrate), 3);
}

TEST_F(BossBlockTest, ALevelWithAMisplacedBossIsRefused) {
    // Swaps the block of one centre tile in a board of two by two and returns why the level was
    // refused, or an empty text if it began. The reason is copied, as the result that holds it
    // ends with the call.
    const auto reasonWith = [this](int block) {
        Level level = LevelOf("rb \n g1");
        level.tileLayers[TileLayer::Center].back()->index = block;
        const Result<> begun = mRound.Begin(std::move(level));
        return begun ? "" : std::string(begun.Reason());
    };
    EXPECT_THAT(reasonWith(701), testing::HasSubstr("sticks out of the board"));
    EXPECT_THAT(reasonWith(708), testing::HasSubstr("is no PatrolMobTile"));
}

TEST_F(BossBlockTest, BeatingItMeetsItsGoal) {
    for (const std::string_view boss : {"fox", "robot", "hare", "yeti", "snail"}) {
        // The name fills two places, the goal and the piece, so that beating the piece is what
        // completes the goal.
        const std::string head = fmt::format("colors: red blue green\ngoals: {0}\nA: {0}, 3 hits\n", boss);
        Begin(LevelOf("..... \n .AA.. \n .AA.. \n ..... \n .....", head));
        EXPECT_FALSE(mRound.IsGoalsComplete()) << boss;
        PlayAtRandom(40);
        EXPECT_TRUE(mRound.IsGoalsComplete()) << boss;
    }
}

struct Arena {
    std::string_view boss;
    std::string_view rows;
};

// The large arena has a boss of two by two cells, the small one a boss of a single cell, with
// column 3 free below it for a walker.
constexpr std::string_view kLarge = "....... \n .*AA... \n ..AA.*. \n ....... \n ....... \n ....... \n .......";
constexpr std::string_view kSmall = "...A... \n .*...*. \n ....... \n ....... \n ....... \n ....... \n .......";

class BossPlayTest : public BossTest, public testing::WithParamInterface<Arena> {};

TEST_P(BossPlayTest, TheBoardComesToRestInOrder) {
    Begin(LevelWith(GetParam().boss, GetParam().rows));
    PlayAtRandom(IsSoak() ? 150 : 10);
}

TEST_P(BossPlayTest, HastyTapsLeaveNothingHanging) {
    Begin(LevelWith(GetParam().boss, GetParam().rows));
    // A fixed seed makes the run repeatable. Order is checked once, after the last tap has
    // settled, because pieces are in motion between taps.
    Random chance(7);
    for (int tap = 0; tap < (IsSoak() ? 400 : 30); ++tap) {
        Tap({chance.Range(0, 7), chance.Range(0, 7)});
        Tick(chance.Range(2, 20));
    }
    Settle();
    EXPECT_EQ(Disorder(), "");
}

INSTANTIATE_TEST_SUITE_P(Soak, BossPlayTest,
                         testing::Values(Arena{"fox, 99 hits", kLarge}, Arena{"robot, 99 hits", kLarge},
                                         Arena{"hare, 99 hits", kLarge}, Arena{"yeti, 99 hits", kLarge},
                                         Arena{"snail, 99 hits", kLarge}, Arena{"crab, 99 hits, to 6,0", kSmall},
                                         Arena{"muncher, to 3,5, eats 99 red", kSmall}, Arena{"ghost, to 3,5", kSmall},
                                         Arena{"jelly, to 3,5", kSmall}),
                         [](const auto& info) {
                             // Keeps the part before the first comma, such as crab from "crab, 99
                             // hits, to 6,0", since a test name may hold neither commas nor
                             // spaces.
                             return std::string(info.param.boss.substr(0, info.param.boss.find(',')));
                         });

} // namespace
} // namespace game
