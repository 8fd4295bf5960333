/*
 * Plays drawn boards with the three helpers and checks what they hit, what they cost and what they
 * leave behind. BeginWithHelpers sets the stock and starts the stage, TakeUp presses the helper's
 * button, and the taps that follow aim and then strike. Most tests count the crates left, compare
 * the stock with kOwned, and end in ExpectNoTraceOfAiming, which asks for a stage that takes up
 * play as if nobody had aimed. Tests that need another kind of helper overwrite the hammer's table
 * row through ChangeHammer before the stage begins.
 */
#include "engine/core/Problem.h"
#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/SkillTargets.h"
#include "game/stage/skills/UIStageInputLock.h"
#include "game/stage/skills/shows/UISkillDirectingWindow.h"
#include "game/stage/skills/shows/UISkillTargetingWindow.h"
#include "support/Soak.h"
#include "support/StageTest.h"

namespace game {
namespace {

constexpr int kHammer = 1011;
constexpr int kPocketBomb = 1012;
constexpr int kPinwheel = 1013;
constexpr int kOwned = 2;
constexpr int kMoves = 9;

/// Ten crates over two rows of blocks.
constexpr std::string_view kCrates = "goals: 999 red\n 11111\n 11111\n rbgyy\n bbggr";
constexpr std::string_view kRefusal = "You can't use it on this block.";

class SkillTest : public StageTest {
protected:
    void BeginWithHelpers(const DrawnStage& stage) {
        PassTheGate();
        // Adds the difference, which may be negative, so that each helper stands at exactly kOwned
        // whatever an earlier round of the same test spent.
        for (const int item : {kHammer, kPocketBomb, kPinwheel}) Save().AddItem(item, kOwned - Owned(item));
        Begin(stage);
    }

    /// The hammer's row of the skill table, from `targetMainType` on.
    void ChangeHammer(std::string_view columns) {
        AddContent(
            "tables/skill.csv",
            fmt::format("index,name,icon,targetMainType,targetSubType,targetValue,targetCount,action,actionValue\n"
                        "1011,22001011,icon_hammer,{}\n",
                        columns));
        ReloadContent();
        Skills().ClearSkill();
    }

    void TakeUp(int item) {
        // The buttons count from one in the order of the item ids: 1011 is helper_1 and 1013 is
        // helper_3.
        Tap(*UIWindowStageScreen::Instance(), fmt::format("helper_{}", item - kHammer + 1));
        Settle();
    }

    /// `aside` is in cells.
    static void TapBeside(Cell cell, Vec2 aside) {
        player::Tap(PuzzleCamera::Instance()->WorldToScreen(Board().Grid().GetTilePos(cell) + aside * kCellSize));
    }

    // The first tap aims and the second, on the same cell, confirms. A helper is not spent before
    // that second tap.
    void Strike(int item, Cell cell) {
        TakeUp(item);
        TapCell(cell);
        TapCell(cell);
    }

    static SkillManager& Skills() { return *SkillManager::Instance(); }
    static int64_t Owned(int item) { return Save().GetItemCount(item); }
    static size_t Crates() { return CollectTilesByType(Board(), BlockType::Obstacle).size(); }
    // Tiles that are aimed at lie in the Middle sorting layer; counting them tells how many blocks
    // stand out to the player.
    static auto Lit() {
        return std::ranges::count_if(Board().Grid().GetTopLayerTiles(1),
                                     [](Ref<Tile> tile) { return tile->GetSortingLayerID() == SortingLayer::Middle; });
    }

    // Aiming touches more than the board: the booster mode, the lock window, the layers of the UI
    // camera and the place of the UI root. All of it has to be back, or later taps and pictures
    // would go wrong though the strike itself was right.
    static void ExpectNoTraceOfAiming() {
        EXPECT_TRUE(Skills().CanSkillUse());
        EXPECT_FALSE(Stage().BoosterMode());
        EXPECT_FALSE(Shown<UIStageInputLock>());
        EXPECT_EQ(UIRoot::Get().GetCamera().Layers(), LayerMask(kUILayer));
        EXPECT_EQ(UIRoot::Get().Object().WorldPosition(), Vec2());
        EXPECT_EQ(Lit(), 0);
    }
};

TEST_F(SkillTest, EachHelperShowsWhatItWouldHitAndStrikesThatAtTheSecondTap) {
    const struct {
        int item;
        Cell cell;
        int lit;
        size_t cratesLeft;
    } kCases[] = {{kHammer, {0, 0}, 1, 9}, {kPocketBomb, {1, 1}, 9, 4}, {kPinwheel, {3, 1}, 5, 5}};
    for (const auto& [item, cell, lit, cratesLeft] : kCases) {
        SCOPED_TRACE(item);
        BeginWithHelpers({kCrates, kMoves});
        TakeUp(item);
        // Aims elsewhere first, so the next tap has to move the aim and not strike. The exact
        // count of lit tiles then also proves that the earlier ones went dark.
        TapCell({4, 3});
        // Near a corner of the cell, where a range around the finger would take in a further row.
        TapBeside(cell, {0.35f, 0.4f});
        Tick();
        EXPECT_EQ(Lit(), lit);
        EXPECT_EQ(Owned(item), kOwned);

        // Another point of the same cell still confirms: cells are compared, not positions.
        TapBeside(cell, {0.2f, 0.3f});
        EXPECT_FALSE(Stage().TakesTaps());
        WaitForMove();
        EXPECT_EQ(Crates(), cratesLeft);
        EXPECT_EQ(Owned(item), kOwned - 1);
        // A helper costs no move, so the limit is still nine.
        EXPECT_EQ(Stage().CurrentLimit(), kMoves);
        ExpectNoTraceOfAiming();
    }
}

TEST_F(SkillTest, HoweverAimingIsBrokenOffNothingIsSpentAndPlayGoesOn) {
    // Each way out is taken with the bomb aimed but not confirmed. The list mixes what the player
    // does with what happens to the window from outside, since both have to end in the same
    // cleaning up.
    const std::pair<std::string_view, std::function<void()>> kWays[] = {
        {"the button", [] { Tap(*Shown<UIStageInputLock>(), "cancel"); }},
        {"the helper again", [] { Tap(*UIWindowStageScreen::Instance(), "helper_2"); }},
        {"the back key", PressBack},
        {"the phone's pause", [] { static_cast<Component*>(Shown<UIStageInputLock>())->OnApplicationPause(); }},
        {"a change of phase", [] { UIEvent::Invoke<EventPhaseTransStart>(); }},
        {"the window is taken away", [] { Windows().RemoveUI(*Shown<UIStageInputLock>()); }},
        {"a restart", [] { Stage().RestartGame(); }},
    };
    for (const auto& [way, breakOff] : kWays) {
        SCOPED_TRACE(way);
        BeginWithHelpers({kCrates, kMoves});
        TakeUp(kPocketBomb);
        TapCell({1, 1});
        breakOff();
        WaitForMove();
        Settle();
        ExpectNoTraceOfAiming();
        EXPECT_EQ(Owned(kPocketBomb), kOwned);
        // The b at {0,3} touches two more, so this is an ordinary move. The limit falls from 9 to
        // 8 only if the board takes taps again and the helper is out of hand.
        TapCell({0, 3});
        EXPECT_EQ(Stage().CurrentLimit(), kMoves - 1);
    }
}

TEST_F(SkillTest, TheScreenStaysInItsPlaceWhileTheBoardsCameraIsAway) {
    BeginWithHelpers({kCrates});
    PuzzleCamera::Instance()->SetPhasePosition(0.4f);
    const SceneObject& helper = PartOf(*UIWindowStageScreen::Instance(), "helper_2");
    // Taken after the camera has moved and before aiming starts. The button must not shift on the
    // screen by one unit, and the card of the lock window has to lie where the button is.
    const Vec2 place = ScreenPointOf(helper);
    TakeUp(kPocketBomb);
    EXPECT_LT(Distance(ScreenPointOf(helper), place), 1);
    EXPECT_LT(Distance(ScreenPointOf(PartOf(*Shown<UIStageInputLock>(), "card")), place), 1);
    PressBack();
    Settle();
    ExpectNoTraceOfAiming();
}

TEST_F(SkillTest, ATargetWithNothingToHitIsRefusedAndTheHelperStaysInHand) {
    BeginWithHelpers({"goals: 999 red\n #####\n rbgyy\n bbggr"});
    // The pinwheel works along a row, and row 0 has nothing it could hit. The second tap must
    // therefore not confirm anything; row 1 has blocks, so the tap there is accepted and takes the
    // message away.
    Strike(kPinwheel, {2, 0});
    EXPECT_TRUE(Shows(kRefusal));
    EXPECT_EQ(Owned(kPinwheel), kOwned);
    EXPECT_TRUE(Stage().BoosterMode());
    TapCell({2, 1});
    EXPECT_FALSE(Shows(kRefusal)) << "it would hide blocks from who aims at another";
}

TEST_F(SkillTest, ARefusedTapKeepsTheTargetBefore) {
    ChangeHammer("InputId,BlockMainType,{Obstacle},1,Destroy,3");
    BeginWithHelpers({kCrates});
    TakeUp(kHammer);
    // This row limits the targets to obstacles, and all ten crates are lit as soon as the helper
    // is in hand, before the first tap.
    EXPECT_EQ(Lit(), 10);
    TapCell({0, 0});
    TapCell({0, 3});
    EXPECT_TRUE(Shows(kRefusal));
    // A single tap strikes here, which shows that {0,0} was still the target after the refusal;
    // had it been dropped, this tap would only aim. Of ten crates three go, as the value 3 asks.
    TapCell({0, 0});
    WaitForMove();
    EXPECT_EQ(Crates(), 7) << "two more of the tapped family";
}

TEST_F(SkillTest, OneWithoutInputStrikesAtOnceAndOneWithoutActionIsNotSpent) {
    const struct {
        std::string_view row;
        size_t cratesLeft;
        // Targets are picked by the helper itself, so the numbers must hold for any random choice.
        // Four targets leave 6 of 10. The bomb 6001 on one crate takes five, as many as either
        // crate row holds. MissionBlock with the value 2 leaves 8. The last row does nothing and
        // therefore costs nothing.
        int spent;
    } kCases[] = {
        {"RandomBlock,BlockMainType,{Obstacle},4,Destroy,1", 6, 1},
        {"RandomBlock,BlockMainType,{Obstacle},1,Bomb,6001", 5, 1},
        {"MissionBlock,None,,1,Destroy,2", 8, 1},
        {"RandomBlock,BaseId,{401},1,Bomb,6003", 10, 1},
        {"RandomBlock,BlockMainType,{Normal},1,Regen,1", 10, 0},
    };
    for (const auto& [row, cratesLeft, spent] : kCases) {
        SCOPED_TRACE(row);
        ChangeHammer(row);
        // Crates are the goal here, unlike in kCrates, so that MissionBlock finds its target among
        // them.
        BeginWithHelpers({"goals: crates\n 11111\n 11111\n rbgyy\n bbggr"});
        TakeUp(kHammer);
        WaitForMove();
        EXPECT_EQ(Crates(), cratesLeft);
        EXPECT_EQ(Owned(kHammer), kOwned - spent);
        ExpectNoTraceOfAiming();
    }
}

TEST_F(SkillTest, TheRarestAndTheCommonestColourAreFound) {
    Begin({"goals: 999 red\n rrrb\n rgrb"});
    const auto pick = [](SkillTargetType type) {
        // The board has five r, two b and one g. A targetCount of 9 is more than the eight blocks
        // there are, so the size of the result is the size of the colour and not a cut.
        return PickMinMaxTiles(Board(), {MakeRow<SkillTable>(SkillTable{.targetMainType = type, .targetCount = 9})});
    };
    EXPECT_EQ(pick(SkillTargetType::MinBlock).size(), 1);
    EXPECT_EQ(pick(SkillTargetType::MaxBlock).size(), 5);
}

TEST_F(SkillTest, AShowThatIsTakenAwayStillStrikes) {
    BeginWithHelpers({kCrates});
    Strike(kPinwheel, {0, 0});
    // The windows only show the strike. One is removed and the next switched off in the middle,
    // and row 0 must still lose its five crates, or the board would wait for a show that never
    // ends.
    Windows().RemoveUI(*Shown<UISkillDirectingWindow>());
    ASSERT_TRUE(TickUntil([] { return Shown<UISkillTargetingWindow>() != nullptr; }));
    Windows().InActiveWindow(*Shown<UISkillTargetingWindow>());
    WaitForMove();
    EXPECT_EQ(Crates(), 5);
}

TEST_F(SkillTest, WithoutItsWindowsAHelperIsNotAimedOrElseStrikesWithoutAShow) {
    const ProblemCollector expected;
    // A bare object lacks the window component, so the window can't be opened. For the directing
    // window this only costs the show.
    AddContent("templates/ui/skills/skill_directing_window.prefab", "<Object/>");
    BeginWithHelpers({kCrates});
    Strike(kHammer, {0, 0});
    WaitForMove();
    EXPECT_EQ(Crates(), 9);

    // The first strike used a working lock window. It has to go, or it could serve again and the
    // broken prefab would not be tried.
    Windows().TypeAllRemoveUI(UIStageInputLock::StaticType());
    AddContent("templates/ui/skills/stage_input_lock.prefab", "<Object/>");
    ReloadContent();
    TakeUp(kHammer);
    ExpectNoTraceOfAiming();
    // Only the first strike was paid; the second helper was never aimed. Each broken prefab is
    // reported once, hence two problems.
    EXPECT_EQ(Owned(kHammer), kOwned - 1);
    EXPECT_EQ(expected.Problems().size(), 2) << expected.ToString();
}

TEST_F(SkillTest, ARestartInMidStrikeLeavesTheNewBoardWhole) {
    BeginWithHelpers({kCrates});
    Strike(kPocketBomb, {1, 1});
    Stage().RestartGame();
    WaitForMove();
    // Gives a leftover of the old strike time to land. On the new board it would show as fewer
    // than ten crates.
    TickFor(1);
    EXPECT_EQ(Crates(), 10);
    ExpectNoTraceOfAiming();
}

TEST_F(SkillTest, TheClockStandsDuringTheStrikeButRunsOutWhileAiming) {
    BeginWithHelpers({kCrates, 4, LimitType::Time});
    Strike(kPinwheel, {0, 0});
    // Read once the strike has begun, so the seconds that aiming may have used don't count.
    const int seconds = Stage().CurrentLimit();
    ASSERT_TRUE(TickUntil([] { return Skills().CanSkillUse(); }));
    EXPECT_EQ(Stage().CurrentLimit(), seconds);

    TakeUp(kHammer);
    ASSERT_TRUE(Stage().BoosterMode());
    // Aiming does not stop the clock. The stage ends with the hammer still in hand, and the end
    // has to close the aiming without charging for it.
    ASSERT_TRUE(TickUntil([] { return Stage().IsEndGame(); }));
    Settle();
    ExpectNoTraceOfAiming();
    EXPECT_EQ(Owned(kHammer), kOwned);
}

TEST_F(SkillTest, SoakHastyTapsNeverLeaveTheBoardFrozenOrDark) {
    for (int seed = 1; seed <= (IsSoak() ? 100 : 3); ++seed) {
        SCOPED_TRACE(fmt::format("seed {}", seed));
        // A seeded generator makes a failing round repeatable by the seed in the trace.
        Random finger(seed);
        BeginWithHelpers({"goals: 9999 red\n 2.3.2\n .....\n .*...\n .....\n .....", 999});
        for (const int item : {kHammer, kPocketBomb, kPinwheel}) Save().AddItem(item, 99);
        for (int step = 0; step < 60; ++step) {
            const Cell cell{finger.Range(0, 5), finger.Range(0, 5)};
            if (finger.Range(0, 2) == 0)
                Tap(*UIWindowStageScreen::Instance(), fmt::format("helper_{}", finger.Range(1, 4)));
            for (int taps = finger.Range(0, 3); taps > 0; --taps) TapCell(cell);
            TickFor(finger.Range(0.0f, 0.6f));
        }
        // Starting from 3 * (2 + 99) = 303 helpers, a lower sum proves that at least one strike
        // came about; otherwise the soak would pass without testing anything.
        EXPECT_LT(Owned(kHammer) + Owned(kPocketBomb) + Owned(kPinwheel), 3 * (kOwned + 99));
        // The last step may leave a helper in hand, which is no fault. Putting it back first makes
        // the checks below fair.
        if (Stage().BoosterMode()) PressBack();
        Settle();
        WaitForMove();
        ExpectNoTraceOfAiming();
    }
}

TEST_F(SkillTest, AThinWallThatIsLitBreaks) {
    for (const int item : {kHammer, kPocketBomb}) {
        SCOPED_TRACE(item);
        BeginWithHelpers({"goals: 999 red\n 333  .~.\n 333\n rrb"});
        const Ref<Tile> wall = Board().Grid().GetTile(TileLayer::Row, {1, 0});
        TakeUp(item);
        // 0.45 of a cell from the centre is close to the edge at 0.5 but still inside {1,0}. The
        // wall must light up for a tap there, and what is lit must break.
        TapBeside({1, 0}, {0, -0.45f});
        Tick();
        EXPECT_EQ(wall->GetSortingLayerID(), SortingLayer::Middle);
        TapBeside({1, 0}, {0, -0.45f});
        WaitForMove();
        EXPECT_EQ(Owned(item), kOwned - 1);
        // The reference turns false once the tile is gone.
        EXPECT_FALSE(wall);
    }
}

TEST_F(SkillTest, AHammerForALeapingHareWaitsUntilItLandsAndCanBePutBackMeanwhile) {
    for (const bool putsBack : {false, true}) {
        SCOPED_TRACE(putsBack);
        BeginWithHelpers({R"(goals: hare
                             A: hare, 8 hits, hunts *
                             AAgygyg*y
                             AAygygygy
                             ygygygygb
                             rrbbygygb)"});
        const Ref<Tile> hare = Board().Grid().FindLyingIn(TileLayer::Center, {0, 0});
        const int hits = hare->GetHitCount();
        TapCell({0, 3});
        WaitForMove();
        TapCell({2, 3});
        ASSERT_TRUE(TickUntil([] { return Board().HasPBCondition(PBCondiType::Acting); }));
        // Some way into the leap the hare is still acting, so the strike has to wait, and until it
        // falls the back key can call it off.
        TickFor(0.3f);
        Strike(kHammer, {0, 0});
        if (putsBack) PressBack();
        WaitForMove();
        // The hare has left {0,0}, yet it loses the one hit: the hammer follows the tile that was
        // aimed at and not the cell. Put back, it costs neither a hit nor a helper.
        EXPECT_NE(hare->GetCell(), Cell(0, 0));
        EXPECT_EQ(hare->GetHitCount(), putsBack ? hits : hits - 1);
        EXPECT_EQ(Owned(kHammer), putsBack ? kOwned : kOwned - 1);
        ExpectNoTraceOfAiming();
    }
}

TEST_F(SkillTest, AHelperCanWinTheStage) {
    BeginWithHelpers({"goals: crates\n 1r\n bb"});
    // The only crate is the whole goal, so the stage is won without a single move.
    Strike(kHammer, {0, 0});
    EXPECT_TRUE(TickUntil([] { return Stage().GetOutcome() == Outcome::Won; }));
}

} // namespace
} // namespace game
