/*
 * Follows special blocks over time: how groups merge into them, how blasts spread and chain, how
 * missiles fly, what a held finger previews and how a turn ends when a piece is lost halfway. Most
 * tests lay a small board without refill, tap, and tick until the board is still or takes input
 * again. Many finish with ExpectNothingLeftOver, which lets the board settle before it looks for
 * effects in use and pieces still lifted above the dark.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "game/puzzle/board/movers/GuidedMovement.h"
#include "support/BoardTest.h"
#include "support/Specials.h"

namespace game {
namespace {

class SpecialTest : public BoardTest {
protected:
    // Without refill the gaps stay open, and the text of the board shows just what was hit.
    void Lay(std::string_view rows) { Begin(WithoutRefill(LevelOf(rows))); }
    void LayWithCrates(std::string_view rows) {
        Begin(WithoutRefill(LevelOf(rows, "colors: red blue green yellow\ngoals: crates\n")));
    }
    /// From now until taps count again.
    float SecondsBusy() {
        const double since = Clock::Get().Now(Time::Game);
        EXPECT_TRUE(TickUntil([this] { return Board().CurrentlyHandleInput(); })) << Board().Conditions().Describe();
        return static_cast<float>(Clock::Get().Now(Time::Game) - since);
    }
    void ExpectNothingLeftOver() {
        Settle();
        // Effects may play on after the board is still, so they get three more seconds to end.
        TickFor(3);
        EXPECT_EQ(EffectsInUse(Board()), 0);
        EXPECT_EQ(Lifted(), "");
    }
    /// The cells whose piece is drawn above the dark.
    std::string Lifted() const {
        constexpr int kDarkOrder = 135;
        std::string cells;
        for (const Ref<Tile> tile : Grid().GetAvailableCenterTiles()) {
            const auto& picture = tile->Object().FindChild("picture", Depth::Descendants)->Get<SpriteRenderer>();
            const Cell cell = Grid().NearestCell(tile->GetPosition());
            // Lists column and row of each piece, such as "10 " for (1, 0), with a blank after
            // each one. The expected texts therefore end in a blank too.
            if (picture.Order() > kDarkOrder) cells += fmt::format("{}{} ", cell.x, cell.y);
        }
        return cells;
    }
};

TEST_F(SpecialTest, AGroupMergesByItsSizeWhereItWasTapped) {
    // The sizes on either side of each step: 4 makes a missile, 5 to 7 a line of either direction,
    // 8 to 11 a bomb and 12 a rainbow.
    const std::pair<size_t, std::vector<int>> cases[] = {{4, {kMissile}}, {5, {kRow, kColumn}}, {7, {kRow, kColumn}},
                                                         {8, {kBomb}},    {11, {kBomb}},        {12, {kRainbow}}};
    for (const auto& [size, specials] : cases) {
        // Two rows of six with the reds first. Size 8 gives "rrrrrr" above "rrbbbb", so the reds
        // always form one group that holds the tapped cell (2, 0).
        Lay((std::string(size, 'r') + std::string(12 - size, 'b')).insert(6, "\n"));
        Tap({2, 0});
        Settle();
        EXPECT_TRUE(std::ranges::count(specials, At({2, 0})->BlockID())) << size;
        EXPECT_EQ(mRound.state.score, 20 * size);
        ExpectNothingLeftOver();
    }
}

TEST_F(SpecialTest, BlocksAreSeenToPopOutwardsBeforeTheRulesHitThemAll) {
    Lay("-rbgyrbgy");
    const Ref<Tile> near = At({1, 0});
    const Ref<Tile> far = At({8, 0});
    Tap({0, 0});
    ASSERT_TRUE(TickUntil([&] { return !near->HasFlag(TileFlags::Visible); }));
    // The near block is hidden first, and ten ticks later the far one can still be seen, so the
    // ripple takes time to cross the row.
    Tick(10);
    EXPECT_TRUE(far->HasFlag(TileFlags::Visible));
    ASSERT_TRUE(TickUntil([&] { return !far->HasFlag(TileFlags::Visible); }));
    // Hidden is not destroyed: the tile still exists and has scored nothing until the rules
    // strike.
    EXPECT_TRUE(near);
    EXPECT_EQ(mRound.state.score, 0);
}

TEST_F(SpecialTest, ABlockWhoseLastShieldPointIsTakenStaysVisible) {
    // A missile's blow falls before its ripple; so does the blow of a chain before its last line gets to the far end.
    const std::pair<std::string_view, Cell> cases[] = {
        {"^#r", {2, 0}},
        {"*bgbgbgbg\ng*bgbgbgb\n*bgbgbgbg\ng*bgbgbgb\n*bgbgbgbg\ng*bgbgbgb\n-bgbgbgbr", {8, 6}},
    };
    for (const auto& [rows, cell] : cases) {
        Level level = WithoutRefill(LevelOf(rows));
        (*level.tileLayers.Find(TileLayer::Center))[level.GetCoord(cell.x, cell.y)]->shield = 1;
        Begin(std::move(level));
        const Ref<Tile> block = At(cell);
        Tap({0, 0});
        Settle();
        TickFor(1);
        // The shield takes the blow and is used up, so the block has to stay. The ripple that
        // hides struck pieces must not hide this one for good.
        ASSERT_TRUE(block) << rows;
        EXPECT_EQ(block->CurrentShield(), 0) << rows;
        EXPECT_TRUE(block->HasFlag(TileFlags::Visible)) << rows;
    }
}

TEST_F(SpecialTest, AChainHurriesFromItsFifthSpecialOn) {
    // Each bomb reaches the next across a corner, so that none combines.
    const auto secondsOf = [this](size_t bombs) {
        Lay("rbrbrbrbr\ngygygygyg");
        // Puts the bombs at (0, 0), (1, 1), (2, 0) and so on, in a zigzag over both rows.
        for (int x = 0; x < static_cast<int>(bombs); ++x) TurnInto(*At({x, x % 2}), kBomb);
        Tap({0, 0});
        return SecondsBusy();
    };
    const float one = secondsOf(1);
    const float four = secondsOf(4);
    // Subtracting two runs cancels what each of them needs to start and to finish. The second to
    // fourth special add 0.15 s each, 0.45 s in all, and the fifth to ninth 0.03 s each, 0.15 s in
    // all.
    EXPECT_NEAR(four - one, 3 * 0.15f, 0.02f);
    EXPECT_NEAR(secondsOf(9) - four, 5 * 0.03f, 0.03f);
}

TEST_F(SpecialTest, TheWorstChainEndsAndLeavesNoGhost) {
    Begin(BoardRound::LevelOf(kWorstChain));
    Board().ExplodeGeneratedTiles({At({4, 4})});
    ExpectNothingLeftOver();
    EXPECT_EQ(std::ranges::count_if(mRound.destroyed, [](int id) { return id >= kRow; }), 72);
    // Nothing but plain blocks: a gap would show as a dot, and a special that was left over as its
    // own sign.
    EXPECT_EQ(Shown().find_first_not_of("rbgy/"), std::string::npos) << Shown();
}

TEST_F(SpecialTest, ASpecialThatIsTappedDuringTheRefillBringsNoBlockTooMany) {
    const auto pieces = [this] { return std::ranges::count_if(Grid().CenterLayer(), GetAvailableTile); };
    for (const int ticks : {0, 10, 20, 30}) {
        Begin(".......^\n........\n........\n...**...\n........\n........\n........");
        const auto full = pieces();
        Tap({3, 3});
        SecondsBusy();
        // Moves the second blast to different moments of the refill that follows the first, when
        // some blocks are still on their way.
        Tick(ticks);
        Board().ExplodeGeneratedTiles({At({7, 0})});
        Settle();
        EXPECT_EQ(pieces(), full) << ticks;
    }
}

TEST_F(SpecialTest, WhatAShieldSavesLooksAndWorksAsBefore) {
    Level level = WithoutRefill(LevelOf("*rb\ngyr"));
    // One shield point each for the bomb and the red block next to it. The first tap uses up both,
    // and the second clears the two columns within the bomb's reach.
    for (const int cell : {0, 1}) (*level.tileLayers.Find(TileLayer::Center))[cell]->shield = 1;
    Begin(std::move(level));
    const Ref<Tile> bomb = At({0, 0});
    Tap({0, 0});
    ExpectNothingLeftOver();
    ASSERT_TRUE(bomb);
    // The bomb had started to go off, so its animation has to be back at rest as well.
    EXPECT_TRUE(bomb->Object().Get<Animator>().IsIn("Idle"));
    EXPECT_TRUE(At({1, 0})->HasFlag(TileFlags::Visible));

    Tap({0, 0});
    Settle();
    EXPECT_EQ(Shown(), "..b/..r");
}

TEST_F(SpecialTest, TheGreatestBombLowersTheMusicAsItBursts) {
    Lay("**r\ngyb");
    Audio::Get().Music().Play("bgm/calm");
    TickFor(2);
    const float usual = Audio::Get().Music().Gain();
    Tap({0, 0});
    // Two bombs come to 600 by themselves, so a higher score means that the merged blast has begun
    // to count.
    ASSERT_TRUE(TickUntil([this] { return mRound.state.score > 2 * 300; }));
    EXPECT_LT(Audio::Get().Music().Gain(), usual / 2);
}

TEST_F(SpecialTest, AMissileFliesToItsTargetInAnyDirectionAndScoresThere) {
    for (const std::string_view rows : {"1rbgyrbg^", "^\nr\nb\ng\ny\nr\n1", "1\nr\nb\ng\n^", "^1"}) {
        LayWithCrates(rows);
        const Ref<Tile> missile = Board().ListMoves().at(0).tapped;
        // The last tile in the move's list is the missile's target. Its place is kept now, because
        // the crate is gone at the end.
        const Vec2 target = Board().ListMoves().at(0).tiles.back()->GetPosition();
        Vec2 end = missile->GetPosition();
        Board().MakeMove({missile});
        // Runs until the Ref turns empty, which happens on the hit. In fewer than 75 ticks, with
        // no jump of 0.4 of a cell or more, the missile has to get within 0.75 of a cell of its
        // target.
        for (int ticks = 0; missile; ++ticks, Tick()) {
            ASSERT_LT(ticks, 75) << rows;
            ASSERT_LT(Distance(std::exchange(end, missile->GetPosition()), end), 0.4f * kCellSize) << rows;
        }
        EXPECT_LT(Distance(end, target), 0.75f * kCellSize) << rows;
        // The missile's own points and those of the crate.
        EXPECT_EQ(mRound.state.score, 100 + 100);
    }
}

TEST_F(SpecialTest, AMissileThatIsLostInFlightEndsTheTurn) {
    LayWithCrates("^rbgyrbg1");
    const Ref<Tile> missile = At({0, 0});
    Tap({0, 0});
    // Long enough for the missile to have left its cell, but too short for it to arrive at the far
    // end.
    TickFor(0.45f);
    missile->Destroy(Exit::Quiet, Scoring::Unscored);
    ExpectNothingLeftOver();
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
}

TEST_F(SpecialTest, AMissileWaitsASecondForATakeOffThatNeverComes) {
    LayWithCrates("^r1");
    // Swaps in the animations of a plain block, so the signal that the missile waits for does not
    // come.
    At({0, 0})->Object().Get<Animator>().SetController(Assets::Get().Load<AnimationController>("tiles/color_block"));
    Tap({0, 0});
    EXPECT_NEAR(SecondsBusy(), 1.5f, 0.2f);
    // The missile still has to do its work after the wait: both it and the crate are gone.
    EXPECT_EQ(Shown(), ".r.");
}

TEST_F(SpecialTest, AFlightReportsItsEndExactlyOnce) {
    Lay("^rbgyrbgy");
    auto& flight = At({0, 0})->Object().Get<GuidedMovement>();
    std::vector<Outcome> ends;
    const auto note = [&ends](Outcome outcome) { ends.push_back(outcome); };
    // Aims at the place where it already is and so arrives. The move to (8, 0) is then cancelled
    // by the one to (7, 0), and that one by the object being switched off.
    flight.Move(flight.Object().WorldPosition(), {}, note);
    TickFor(1.5f);
    flight.Move(*At({8, 0}), {}, note);
    flight.Move(*At({7, 0}), {}, note);
    flight.Object().SetActive(false);
    EXPECT_EQ(ends, (std::vector{Outcome::Arrived, Outcome::Cancelled, Outcome::Cancelled}));
}

TEST_F(SpecialTest, HoldingABombShowsItsRangeAndSetsNothingOff) {
    Lay("rbgy\ng*rb\nrbgy\ngyrb");
    Press({1, 1});
    TickFor(0.5f);
    EXPECT_EQ(Lifted(), "");
    TickFor(1.5f);
    // After two seconds the nine cells around (1, 1) are lifted, while half a second was too short
    // for a preview.
    EXPECT_EQ(Lifted(), "00 10 20 01 11 21 02 12 22 ");
    Release({1, 1});
    ExpectNothingLeftOver();
    // The full number of moves shows that letting go after a long hold does not count as a tap.
    EXPECT_EQ(mRound.limit, 100);
}

TEST_F(SpecialTest, ThePreviewEndsWhenTheStageTakesNoMoreInput) {
    Lay("r-g\ngyr");
    Press({1, 0});
    TickFor(0.7f);
    ASSERT_EQ(Lifted(), "00 10 20 ");
    // The finger is still down at this point, so the preview has to end by itself and not on a
    // release.
    mRound.SetEnabled(false);
    ExpectNothingLeftOver();
}

TEST_F(SpecialTest, ARestartAtAnyMomentLeavesNothingOfTheLastRound) {
    for (const std::string_view pair : {"**", "@-", "^@", "!*"}) {
        Lay(fmt::format("r{}g\ngyrb\nrbgy", pair));
        // Restarts at 22 moments, from the tick of the tap to 147 ticks after it. Each restart
        // also lays the board for the next tap.
        for (int ticks = 0; ticks < 150; ticks += 7) {
            SCOPED_TRACE(fmt::format("{} after {} ticks", pair, ticks));
            Tap({1, 0});
            Tick(ticks);
            mRound.Restart();
            ExpectNothingLeftOver();
            ASSERT_EQ(Grid().GetAvailableCenterTiles().size(), 12U);
            ASSERT_EQ(mRound.state.score, 0);
            ASSERT_EQ(Board().CurrentTurnAccumulNumber(), 0);
        }
    }
}

TEST_F(SpecialTest, ARainbowTakesThePartnersColourAndEndsTheTurnIfThereIsNone) {
    std::string blocks = *Assets::Get().Read("tables/block.csv");
    const std::string_view green = "102,21000102,Normal,Green,Green";
    // Gives green no colour in the last field. If the table no longer holds the line, replace
    // throws instead of leaving the test to run on unchanged data.
    blocks.replace(blocks.find(green), green.size(), "102,21000102,Normal,Green,None");
    AddContent("tables/block.csv", blocks);
    AddContent("tables/block_mix_hint.csv", "index,mixA,mixB,priority\n1,101,301,1\n2,102,301,1\n3,105,301,0\n");
    ReloadContent();

    const auto tapBeside = [this](int blockID) {
        Begin(WithoutRefill(LevelOf("r@rrbrb", "colors: red blue\ngoals: 99 red\n")));
        TurnInto(*At({0, 0}), blockID);
        Tap({0, 0});
        Settle();
        return std::pair(mRound.state.score, Board().CurrentTurnAccumulNumber());
    };
    // The rainbow's 500 and three blues: the one put at (0, 0) and the two already on the board.
    EXPECT_EQ(tapBeside(101), std::pair(500 + 3 * 20, 1));
    // Green combines but has no colour to give. Nothing is hit, yet the turn has to be counted, or
    // the board would wait for its end.
    EXPECT_EQ(tapBeside(102), std::pair(0, 1));
    // Red has priority 0 in the table and no red neighbour, so the tap makes no move at all.
    EXPECT_EQ(tapBeside(105), std::pair(0, 0));
}

TEST_F(SpecialTest, WhatMergesDuringASpecialComboOutlivesItsBlast) {
    Lay("rrrrb-");
    Board().SetSelectedTile(At({0, 0}));
    // The line at (5, 0) sweeps the very row in which four reds merge into a missile. The blue
    // block is lost to it, while the missile has to remain and be open to later hits again.
    Board().ExplodeGeneratedSpecialCombo({At({5, 0})}, {5, 3});
    Settle();
    EXPECT_EQ(At({3, 0})->BlockID(), kMissile);
    EXPECT_TRUE(At({3, 0})->HasFlag(TileFlags::Destructable));
    EXPECT_FALSE(At({4, 0}));
}

TEST_F(SpecialTest, ASpecialComboEndsThoughItsMergeComesToNothing) {
    Lay("rrrrb-");
    Board().SetSelectedTile(At({0, 0}));
    const TileList group{At({0, 0}), At({1, 0}), At({2, 0}), At({3, 0})};
    Board().ExplodeGeneratedSpecialCombo({At({5, 0})}, {});
    Tick(3);
    // The whole group disappears during the merge, so there is nothing left to turn into a
    // special.
    for (const Ref<Tile> tile : group) tile->Destroy(Exit::Quiet, Scoring::Unscored);
    Settle();
    EXPECT_EQ(Shown(), "......");
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
}

TEST_F(SpecialTest, TheListOfMovesTellsWhatSpecialsWouldHit) {
    Lay("-!rbg\nrbgyr\ngyrb*");
    std::vector<size_t> sizes;
    for (const PuzzleMove& move : Board().ListMoves()) sizes.push_back(move.tiles.size());
    // The two lines at the top left combine into a cross of 5 + 3 - 1 = 7 cells, whichever of them
    // is tapped. The bomb in the corner reaches four cells, itself included.
    EXPECT_EQ(sizes, (std::vector<size_t>{7, 7, 4}));
}

} // namespace
} // namespace game
