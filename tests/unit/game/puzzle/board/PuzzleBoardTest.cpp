/*
 * Plays whole boards through touches and ticks and reads them back as text. A level is drawn in
 * letters, where a dot is a block of a random colour; in Shown() rows are joined by slashes and a
 * dot is an empty cell. A tap empties cells at once, while Settle lets the turn run until the
 * board rests, so checks between the two see the pops and checks after it see what rose. A round
 * starts with 100 moves, against which the limits are counted.
 */
#include "support/BoardTest.h"

#include "engine/audio/SilentSpeaker.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Body.h"
#include "engine/render/ParticleSystem.h"
#include "game/puzzle/board/BoardSounds.h"
#include "game/puzzle/board/SkillCastingInput.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/PoppingBlock.h"
#include "game/tables/rows/StageRows.h"
#include "support/Allocations.h"

#include <set>

namespace game {
namespace {

constexpr std::string_view kOpenBoard = ".......\n..2.1..\n.......\n...#...\n.......\n.......\n.......";
/// No two neighbours are alike.
constexpr std::string_view kStuckBoard = "rbrb\ngygy\nrbrb";

// Strings the events of turns together in the order of their arrival, so one comparison checks
// both order and number. It has to exist before the tap, or the start would be missed.
struct TurnLog : Referable {
    explicit TurnLog(PuzzleBoard& board) {
        board.Events().Add<LevelRearrangeStartEvent, &TurnLog::Start>(*this);
        board.Events().Add<LevelRearrangeEndEvent, &TurnLog::End>(*this);
        board.Events().Add<LevelRearrangePostEvent, &TurnLog::Post>(*this);
    }
    void Start() { story += "start "; }
    void End() { story += "end "; }
    void Post(Mover mover) { story += mover == Mover::Player ? "post " : "post-without-move "; }
    std::string story;
};

TEST_F(BoardTest, ATapPopsItsGroupAtOnceAndTheRestRises) {
    Begin(WithoutRefill(LevelOf("rrb\nbry\ngyb")));
    const TurnLog log(Board());
    Tap({0, 0});
    // The cells are free at once, though the pictures still pop: the three r are gone and nothing
    // has risen yet.
    EXPECT_EQ(Shown(), "..b/b.y/gyb");
    EXPECT_EQ(mRound.limit, 99);
    EXPECT_EQ(mRound.state.score, 3 * Tables().GetBlockData(105)->score);
    EXPECT_EQ(mRound.state.GetCollectBlockAmount(105, true), 3);
    EXPECT_EQ(mRound.flownToGoal, 3);
    EXPECT_EQ(mRound.destroyed, std::vector({105, 105, 105}));

    const Vec2 below = At({0, 1})->GetPosition();
    TickFor(0.1f);
    EXPECT_EQ(At({0, 1})->GetPosition(), below) << "it waits for the pops";
    Settle();
    // Columns close upwards, each on its own: b and g in column 0 move up one row, y in column 1
    // moves up two.
    EXPECT_EQ(Shown(), "byb/g.y/..b");
    EXPECT_EQ(log.story, "start end post ");
    EXPECT_EQ(mRound.endChecks, 1);
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
}

TEST_F(BoardTest, WhatIsNoTapOnAGroupCostsNothing) {
    Begin("rrb\nbgy\ngyb");
    const std::pair<std::string_view, std::function<void()>> cases[] = {
        {"a lone block", [&] { Tap({2, 0}); }},
        {"let go elsewhere",
         [&] {
             // Both cells belong to the same group, and still the release has to be on the block
             // that was pressed.
             Press({0, 0});
             Release({1, 0});
         }},
        {"a long press",
         [&] {
             Press({0, 0});
             Tick(31);
             Release({0, 0});
         }},
        {"behind the clouds",
         [&] {
             // Rows 3 and 4 lie below the three rows of the level, out of the player's sight.
             Tap({0, 3});
             Tap({1, 3});
             Tap({2, 3});
             Tap({1, 4});
         }},
        {"during an explosion",
         [&] {
             // The hold lasts until the lambda ends, so it does not stand in the way of the tap
             // after the loop.
             const ConditionHold hold = Board().Conditions().Hold(PBCondiType::TileExploed);
             Tap({0, 0});
         }},
    };
    for (const auto& [name, touch] : cases) {
        touch();
        EXPECT_EQ(Shown(), "rrb/bgy/gyb") << name;
        EXPECT_EQ(mRound.limit, 100) << name;
        EXPECT_FALSE(At({0, 0})->Object().Get<Animator>().IsIn("Pressed")) << name;
    }
    Press({0, 0});
    Tick(29);
    Release({0, 0});
    EXPECT_EQ(mRound.limit, 99) << "half a second is still a tap";
}

TEST_F(BoardTest, APressSquashesTheWholeGroupAndAFingerBetweenBlocksStillMeansOne) {
    Begin("rrb\nrgy\ngyb");
    // The point is 0.47 of a cell right of and below the middle, almost at the corner where four
    // blocks meet, yet still nearest to {0, 0}.
    Touch(InputEvent::Kind::Press, Grid().GetTilePos({0, 0}) + Vec2{0.47f, -0.47f} * kCellSize);
    const auto isPressed = [this](Cell cell) { return At(cell)->Object().Get<Animator>().IsIn("Pressed"); };
    EXPECT_TRUE(isPressed({0, 0}) && isPressed({1, 0}) && isPressed({0, 1}));
    EXPECT_FALSE(isPressed({1, 1}));
}

TEST_F(BoardTest, PicturesPopFromTheFingerOutwardsToRisingNotes) {
    Begin(WithoutRefill(LevelOf("rrr")));
    Tap({2, 0});
    std::map<int, int> burstTicks; // By column.
    for (int tick = 0; tick < 20; ++tick, Tick()) {
        Board().Object().ForEachBelow<PoppingBlock>(Inactive::Skip, [&](const PoppingBlock& popping) {
            if (!popping.Object().FindBelow<ParticleSystem>(Inactive::Skip)) return;
            // emplace keeps the first tick at which a column shows particles; later ticks of the
            // same burst do not overwrite it.
            burstTicks.emplace(Grid().NearestCell(popping.Object().WorldPosition()).x, tick);
        });
    }
    ASSERT_EQ(burstTicks.size(), 3);
    EXPECT_TRUE(burstTicks[2] < burstTicks[1] && burstTicks[1] < burstTicks[0]);
    std::vector<float> pitches;
    for (const auto& start : SilentSpeaker::Get().Starts()) {
        if (start.clip->Name() == "play/pop") pitches.push_back(start.playback.pitch);
    }
    EXPECT_EQ(pitches.size(), 3);
    // No pair in which a note is at least as high as the next one means that the pitches rise
    // strictly.
    EXPECT_EQ(std::ranges::adjacent_find(pitches, std::greater_equal()), pitches.end());
}

TEST_F(BoardTest, PopsBeginOnOneOfThreeNotesAndDrawNothingFromTheGamesChance) {
    // This is a copy. Had a pop drawn from the original, the two would stand at different places
    // and their next numbers would differ.
    Random looksBefore = Chance::Get().Looks();
    for (int pop = 0; pop < 20; ++pop, Tick()) PlayPopNotes(1).Finish();
    std::set<float> pitches;
    for (const auto& start : SilentSpeaker::Get().Starts()) pitches.insert(start.playback.pitch);
    EXPECT_EQ(pitches, (std::set{PopPitch(0), PopPitch(1), PopPitch(2)}));
    EXPECT_EQ(Chance::Get().Looks().Next(), looksBefore.Next());
}

TEST_F(BoardTest, ASecondTapCountsWhileBlocksRiseAndHitsAgainOnATimedStage) {
    mRound.limitType = LimitType::Time;
    Begin(WithoutRefill(LevelOf("rr3bb\ngygyg")));
    const TurnLog log(Board());
    Tap({0, 0});
    Tap({4, 0});
    Settle();
    // The crate at column 2 borders both groups and goes from 3 to 1, one for each tap. It is
    // firm, so the g under it stays where it is.
    EXPECT_EQ(Shown(), "gy1yg/..g..");
    EXPECT_EQ(mRound.limit, 100);
    EXPECT_EQ(log.story, "start end post start end post ");
}

TEST_F(BoardTest, LargeGroupsAreHintedAndALineKeepsItsDirection) {
    Begin(WithoutRefill(LevelOf("rrrrr\nbbbgy\ngggyb")));
    const auto hintAt = [this](Cell cell) { return AsColorBlock(At(cell))->Hint(); };
    EXPECT_FALSE(hintAt({0, 1}));
    // Five in a row earn a hint, the three b below do not. The far end of the line has to show the
    // same table row for twelve seconds.
    const RowRef<BlockMatchData> line = hintAt({0, 0});
    ASSERT_TRUE(line);
    for (int second = 0; second < 12; ++second) {
        TickFor(1);
        EXPECT_EQ(hintAt({4, 0}), line);
    }
}

TEST_F(BoardTest, GroupsBehindTheCloudsAreNoMoves) {
    Begin(WithoutRefill(LevelOf(kStuckBoard)));
    for (int x = 0; x < 4; ++x) Grid().CreateTileFromColor(Grid().GetTilePos({x, 3}), BlockColor::Green);
    Settle();
    EXPECT_TRUE(Board().ListMoves().empty());
    EXPECT_TRUE(Board().IsNeedRegenLevel());

    Grid().ReplaceColor(*At({0, 2}), BlockColor::Green);
    const std::vector<PuzzleMove> moves = Board().ListMoves();
    ASSERT_EQ(moves.size(), 1);
    // The recoloured {0, 2} joins the g above it with the four greens in the row below the level:
    // 1 + 1 + 4 = 6.
    EXPECT_EQ(moves[0].tiles.size(), 6) << "one that shows takes the hidden ones along";
    EXPECT_TRUE(Board().MakeMove(moves[0]));
}

TEST_F(BoardTest, AStuckBoardAsksForNewColoursAndKeepsAllElse) {
    Level level = WithoutRefill(LevelOf("rb2b\ngygy\nrbrp"));
    (*level.tileLayers.Find(TileLayer::Center))[0]->shield = 2;
    Begin(std::move(level));
    ASSERT_TRUE(TickUntil([this] { return mRound.regenRequests > 0; }, 2));

    bool isDone = false;
    // The round just counts the requests, so the test starts the recolouring itself. The callback
    // also checks that the board no longer says it is at work when it reports back.
    Board().OnStartRegenLevel([&] { isDone = !Board().IsLevelRegening(); });
    ASSERT_TRUE(TickUntil([&] { return isDone; }));
    Settle();
    EXPECT_FALSE(Board().ListMoves().empty());
    EXPECT_EQ(At({0, 0})->CurrentShield(), 2);
    EXPECT_EQ(Shown()[2], '2');
    EXPECT_EQ(Shown().back(), 'p') << "not one of the level's colours";
    EXPECT_EQ(std::ranges::count(Shown(), '.'), 0);
}

TEST_F(BoardTest, ABoardThatStillMovesIsGivenTimeBeforeItCountsAsStuck) {
    Begin(WithoutRefill(LevelOf(kStuckBoard)));
    Tile& restless = *At({3, 2});
    const auto shakeFor = [&](int seconds) {
        // The velocity is set anew for each tick so that the block can not come to rest. The two
        // calls add up: no request after 3 seconds, at least one by 7.
        for (int tick = 0; tick < seconds * kTicksPerSecond; ++tick, Tick())
            restless.RigBody()->SetVelocity({0, -kCellSize});
    };
    mRound.regenRequests = 0;
    shakeFor(3);
    EXPECT_EQ(mRound.regenRequests, 0);
    shakeFor(4);
    EXPECT_GT(mRound.regenRequests, 0);
}

TEST_F(BoardTest, AStoppedRecolouringLetsGoOfTheBoard) {
    Begin(WithoutRefill(LevelOf(kStuckBoard)));
    Board().OnStartRegenLevel({});
    ASSERT_TRUE(TickUntil([this] { return Board().CurrentlyRearranging(); }));
    Board().OnEndGame(PuzzleBoard::Ending::MayContinue);
    EXPECT_TRUE(Board().IsStill());
}

TEST_F(BoardTest, TheSameSeedAndTapsEndInTheSameBoardInEveryRound) {
    Begin(kOpenBoard);
    const auto play = [this](uint64_t seed) {
        // Reseeding comes before the restart because the new round draws its random blocks from
        // this chance. The taps have a fixed seed of their own, so rounds differ by the board's
        // chance alone.
        Chance::Get().Reseed(seed);
        mRound.Restart();
        Random finger(5);
        for (int tap = 0; tap < 25; ++tap) {
            Tick(finger.Range(1, 40));
            Tap({finger.Range(0, 7), finger.Range(0, 7)});
        }
        Tick(10); // The next round begins in the middle of a turn.
        return Board().Hash();
    };
    const uint64_t first = play(1);
    // At least six taps must have made a move, or equal hashes would say little.
    EXPECT_LT(mRound.limit, 95);
    for (const uint64_t other : {2, 3, 4}) EXPECT_NE(play(other), first);
    EXPECT_EQ(play(1), first);
}

TEST_F(BoardTest, AStageMayRestartFromInsideTheEndCheck) {
    for (const std::string_view goal : {"goals: 2 red\n", "goals: 99 red\n"}) {
        SCOPED_TRACE(goal);
        Begin(WithoutRefill(LevelOf("rrr\nbgb", std::string("colors: red blue green\n").append(goal))));
        // The hook restarts the round in the middle of the check, and that it is empty afterwards
        // shows that it ran. The tap on three reds meets the first goal and not the second.
        mRound.whenChecked = [this] { mRound.Restart(); };
        Tap({0, 0});
        TickFor(2);
        EXPECT_FALSE(mRound.whenChecked);
        EXPECT_EQ(Shown(), "rrr/bgb");
        EXPECT_EQ(mRound.state.score, 0);
        EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 0);
        EXPECT_EQ(Board().Conditions().Describe(), "");
    }
}

TEST_F(BoardTest, APlayerWhoNeverWaitsLeavesAFullBoardAndATurnForEachMove) {
    Begin(LevelOf("L....R\n..3...\n.*-.#.\n...^@.\n......\n......", "colors: red blue green\ngoals: 9999 red\n"));
    Random finger(7);
    for (int burst = 0; burst < 12; ++burst) {
        SCOPED_TRACE(burst);
        for (int tap = 0; tap < 40; ++tap) {
            if (tap == 20 && burst % 3 == 2) {
                mRound.Restart();
                // The restart sets the turn count back to 0, so the moves go back to 100 with it
                // and the two still add up to 100 below.
                mRound.limit = 100;
            }
            Tap({finger.Range(0, 6), finger.Range(0, 6)});
            Tick(finger.Range(0, 6));
        }
        Settle();
        // The half second between two waits for rest catches a turn that starts shortly after the
        // board has come to rest.
        TickFor(0.5f);
        Settle();
        EXPECT_EQ(Shown().find('.'), std::string::npos) << Shown();
        EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 100 - mRound.limit);
        for (const Ref<Tile> tile : Grid().CenterLayer()) {
            if (!tile) continue;
            EXPECT_FALSE(tile->HasFlag(TileFlags::Matching) || tile->HasFlag(TileFlags::ExplodeLocked));
            EXPECT_TRUE(tile->IsAvailable() && (!tile->RigBody() || tile->RigBody()->IsFree()));
        }
    }
}

TEST_F(BoardTest, ATouchThatTheSystemCancelsPopsNothing) {
    Begin(WithoutRefill(LevelOf("rrb")));
    Press({0, 0});
    Touch(InputEvent::Kind::Cancel, Grid().GetTilePos({0, 0}));
    Settle();
    EXPECT_EQ(Shown(), "rrb");
}

TEST_F(BoardTest, ALevelThatCanNotBeLaidOutFailsWithItsReason) {
    const std::pair<void (*)(Level&), std::string_view> cases[] = {
        {[](Level& level) { level.width = 0; }, "width is 0"},
        {[](Level& level) { level.availableColors.push_back(BlockColor::None); }, "needs None blocks"},
        {[](Level& level) { level.availableColors.clear(); }, "no availableColors"},
        {[](Level& level) { level.tileLayers = {}; }, "no tileLayers.Center"},
        {[](Level& level) { level.spawnerGroups = {}; }, "spawner group 1"},
        {[](Level& level) { (level.phases = {std::make_shared<LevelPhase>()})[0]->stepID = 2; }, "no row in phase 1"},
        {[](Level& level) { level.tileLayers[TileLayer::Upper] = *LevelOf("_b").GetTileLayer(TileLayer::Center); },
         "floating block in tileLayers.Upper"},
    };
    // Each case spoils one thing in a level that would otherwise begin, so the reason can come
    // from nowhere else.
    for (const auto& [spoil, reason] : cases) {
        Level level = LevelOf("rr");
        spoil(level);
        const Result<> begun = mRound.Begin(level);
        ASSERT_FALSE(begun) << reason;
        EXPECT_NE(begun.Reason().find(reason), std::string::npos) << begun.Reason();
        EXPECT_FALSE(mRound.CurrentScroller()->CurrentBoard());
        Tick(3);
    }
}

TEST_F(BoardTest, ABoosterIsAimedAtTheTopPieceOrAtAPoint) {
    struct Booster final : SkillCastingInput {
        double InputStartTime() const override { return since; }
        bool WantsPosition() const override { return wantsPosition; }
        bool InputAvaliave(const Tile&) const override { return true; }
        void OnInput(Tile& target) override { aimedAt.push_back(target.BlockID()); }
        void OnInput(Vec2) override { aimedAt.push_back(0); }
        double since = 0;
        bool wantsPosition = false;
        std::vector<int> aimedAt;
    } booster;
    Begin("1b  cc");
    mRound.hasStarted = false;
    const auto aim = [&](Cell cell) {
        Tap(cell);
        Board().HandleBoosterInput(booster);
    };
    aim({0, 0});
    aim({1, 0});
    aim({1, 1});
    booster.wantsPosition = true;
    aim({1, 0});
    aim({1, 1});
    booster.since = Clock::Get().Now(Time::Game) + 1;
    aim({1, 0});
    // Six aims leave three entries: the crate, the block rather than the carpet under it, and a
    // point, written as 0. The two aims below the level and the one before the start time count
    // for nothing.
    EXPECT_EQ(booster.aimedAt, std::vector({401, 101, 0}));
}

TEST_F(BoardTest, ARestingBoardAllocatesNothing) {
    Begin("rrrrr..\n" + std::string(kOpenBoard));
    TickFor(4);
    // The first four seconds may allocate while the board settles and the five reds get their
    // hint; the count starts after that.
    const size_t before = AllocationCount();
    TickFor(3);
    EXPECT_EQ(AllocationCount(), before);
}

} // namespace
} // namespace game
