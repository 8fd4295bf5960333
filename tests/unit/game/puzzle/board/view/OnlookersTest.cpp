/*
 * Follows a beaten boss from his cells, through his leap, to the seat from which he looks out at
 * night. BeatBoss starts a stage, beats him and stores his position in mCells; WatchLeap compares
 * with it, so it has to come second. The goals decide the course: if his fall wins the stage, he
 * waits for nightfall, otherwise he leaps at once.
 */
#include "game/puzzle/board/view/Onlookers.h"

#include "engine/render/Sprite.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/stage/result/UIWindowGameResultNormal.h"
#include "support/StageTest.h"

namespace game {
namespace {

class OnlookersTest : public StageTest {
protected:
    /// One pop beats him.
    void BeatBoss(std::string_view goals) {
        // The fox fills the 2 by 2 cells at the top left. The two reds lie right below him, so
        // popping them gives him his one hit.
        const std::string drawing = fmt::format("goals: {}\n A: fox, 1 hits\n AAbg\n AAgy\n rrby\n bgyg", goals);
        Begin({drawing});
        TapCell({0, 2});
        ASSERT_TRUE(TickUntil([] { return Boss().IsActive(); }, 1));
        mCells = Boss().Position();
    }
    void WatchLeap() {
        float mostTurned = 0;
        const auto isOver = [&mostTurned] {
            mostTurned = std::max(mostTurned, std::abs(Boss().Rotation()));
            return !Boss().IsActive();
        };
        ASSERT_TRUE(TickUntil(isOver, 1));
        EXPECT_NE(Boss().Position(), mCells);
        EXPECT_LE(mostTurned, 15) << "the light on him has turned";
    }

    /// Wherever he is until the clouds hide him.
    static SceneObject& Boss() { return PartOf(Board(), "leaping_1"); }
    static bool IsNight() { return PartOf(Board(), "night").IsActive(); }
    // The seat's own switch and the part named "watching" must both be on for somebody to be seen.
    // The result is his sprite's name, or empty for nobody.
    static std::string LooksOut() {
        const SceneObject& seat = PartOf(Board(), "boss_1");
        const bool isTaken = PartOf(Board(), "watching").IsActive() && seat.IsActiveSelf();
        return isTaken ? seat.Get<SpriteRenderer>().GetSprite()->name : "";
    }

    Vec2 mCells;
};

TEST_F(OnlookersTest, ABossWhoseFallWinsTheStageLeapsWhenNightFallsAndHoldsNothingUp) {
    BeatBoss("fox");
    while (!IsNight()) {
        ASSERT_EQ(Boss().Position(), mCells);
        Tick();
    }
    const double night = Clock::Get().Now(Time::Game);
    EXPECT_EQ(LooksOut(), "fox_dazed");
    WatchLeap();
    ASSERT_TRUE(TickUntil([] { return Shown<UIWindowGameResultNormal>(); }, kPatienceSeconds));
    // The result appears about 4 seconds after nightfall, with the leap falling inside that time.
    EXPECT_NEAR(Clock::Get().Now(Time::Game) - night, 4, 0.1);
}

TEST_F(OnlookersTest, OneWhoIsBeatenEarlierLeapsAtOnceAndOnlyLooksOutAtTheWin) {
    BeatBoss("fox, 99 red");
    WatchLeap();
    EXPECT_EQ(LooksOut(), "");
    WaitForMove();
    Board().LetNightFall();
    TickFor(0.5f);
    EXPECT_EQ(LooksOut(), "fox_dazed");
    EXPECT_FALSE(Boss().IsActive());
}

// 0.3 seconds after his fall he is still to be seen, waiting in one round and leaping in the
// other. The restart must clear both, and the seat must stay empty even at night.
TEST_F(OnlookersTest, ANewTryKnowsNothingOfHim) {
    for (const std::string_view goals : {"fox", "fox, 99 red"}) {
        BeatBoss(goals);
        TickFor(0.3f);
        ASSERT_TRUE(Boss().IsActive());
        Stage().RestartGame();
        WaitForMove();
        EXPECT_FALSE(Boss().IsActive());
        Board().LetNightFall();
        EXPECT_EQ(LooksOut(), "");
    }
}

} // namespace
} // namespace game
