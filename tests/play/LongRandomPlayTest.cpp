// A restless finger on every shipped level. It also taps while blocks still move.

#include "engine/core/Assets.h"
#include "game/packages/Folders.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/boosters/BombBooster.h"
#include "game/puzzle/board/boosters/DartBooster.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/save/CachingManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/lookups/BlockTables.h"
#include "play/Hands.h"
#include "play/Session.h"
#include "play/StartContent.h"
#include "script/Player.h"
#include "script/Recorder.h"
#include "simulator/Round.h"
#include "support/EngineTest.h"
#include "support/NoErrors.h"
#include "support/PairLayer.h"
#include "support/Soak.h"

#include <malloc.h>

namespace app {
namespace {

using namespace simulator;

/// Over all levels.
constexpr int kTimesOfEachPair = 100;
/// Pools still grow a little to their next record.
constexpr int64_t kBytesOfGrowth = 150'000;

/// The long form comes to a million over all levels, in its two ways of playing.
int Taps() {
    // Both counts divide evenly by the five parts of PlayLong: 60 taps a part in the short form,
    // 900 in the long one.
    return IsSoak() ? 4500 : 300;
}

// The names are relative to the level folder and become the parameters of both tests below.
// Sorting keeps the order of the tests independent of the order in which the folder lists its
// files.
std::vector<std::string> ShippedLevels() {
    std::vector<std::string> names = FolderSource(game::ProjectFolder() / "content/levels").List("");
    std::erase_if(names, [](const std::string& name) { return name.ends_with(".md"); });
    std::ranges::sort(names);
    return names;
}

// Picks a cell of the current phase, shifts it by up to half a cell and turns it into a screen
// point. The row is drawn first, then the shift, then the column; another order of draws would
// give another play for the same seed.
Vec2 SomewhereOnTheBoard(const PuzzleBoard& board, Random& finger) {
    const Level& level = board.CurrentLevel();
    const LevelPhase* phase = level.GetPhaseData(board.GetCurrentPhaseNum());
    // The upper end of a whole-number range is left out, so one row beyond the board can be hit
    // too. With endPos 4 and startPos 12 the row is 4 to 13; without a phase and with height 10 it
    // is 0 to 10.
    const int row = phase ? finger.Range(phase->endPos, phase->startPos + 2) : finger.Range(0, level.height + 1);
    const Vec2 aside = Vec2{finger.Range(-0.5f, 0.5f), finger.Range(-0.5f, 0.5f)} * kCellSize;
    const Vec2 point =
        PuzzleCamera::Instance()->WorldToScreen(board.Grid().GetTilePos({finger.Range(0, level.width), row}) + aside);
    constexpr float kAboveTheConsoleButton = 390;
    // A point at y 120.4 is raised to 390, while one at y 800.6 becomes 801.
    return {std::round(point.x), std::max(std::round(point.y), kAboveTheConsoleButton)};
}

// Walks through the layers once and stops at the first piece that breaks a rule, then compares the
// totals. It expects a board at rest, as a piece in the middle of its explosion may rightly be
// locked.
Result<> CountPieces(const PuzzleBoard& board) {
    const PuzzleTileGrid& grid = board.Grid();
    const Level& level = board.CurrentLevel();
    std::set<const Tile*> listed;
    int blocks = 0;
    for (const TileLayer layer : kAllLayers) {
        for (const Ref<Tile>& tile : grid.GetTileLayer(layer)) {
            if (!tile || tile->IsDestroyed()) continue;
            // The set holds addresses, so a second insert fails when the same piece stands twice
            // in one layer or in two layers.
            if (!listed.insert(tile.Get()).second) return Fail("block {} is listed twice.", tile->BlockID());
            if (tile->HasFlag(TileFlags::ExplodeLocked)) return Fail("block {} stays locked.", tile->BlockID());
            // A monkey is unseen while its hook is being thrown.
            if (!tile->HasFlag(TileFlags::Visible) && tile->GetBlockSubType() != BlockSubType::ClimbHead)
                return Fail("block {} is invisible.", tile->BlockID());
            // The comparison adds one for a normal block and nothing for other pieces, which don't
            // count towards the places below.
            blocks += tile->GetBlockType() == BlockType::Normal;
            const Cell cell = grid.NearestCell(tile->GetPosition());
            // Blocks may wait above the board, so a row beyond the top is judged by the top row of
            // its column: with height 9, cell (3, 12) is tested as (3, 8). Below row 0 nothing may
            // lie.
            if (cell.y < 0 || level.IsHole(cell.x, std::min(cell.y, level.height - 1)))
                return Fail("block {} has slipped to ({}, {}).", tile->BlockID(), cell.x, cell.y);
        }
    }
    // The scene is counted apart from the grid's lists. A piece that the grid has let go but that
    // still shows makes the first number larger, and a listed piece that is inactive makes it
    // smaller.
    const size_t shown = board.Object().FindAllBelow<Tile>(Inactive::Skip).size();
    if (shown != listed.size()) return Fail("{} pieces are shown, but {} are listed.", shown, listed.size());

    // Needs a spawner of group 1 in the level. With 60 places and a width of 7, up to 74 normal
    // blocks pass and the 75th fails.
    const int kept = level.GetSpawnerFromGroup(1)->availableCount;
    // Spare blocks wait behind the clouds, most of all when breaking walls have turned the currents.
    if (blocks > kept + 2 * level.width) return Fail("there are {} blocks for {} places.", blocks, kept);
    return {};
}

// Looks for two centre pieces whose nearest cell is the same. Pieces without a body and those out
// of play are left aside.
Result<> FindSharedCell(const PuzzleBoard& board) {
    std::set<std::pair<int, int>> taken;
    for (const Ref<Tile>& tile : board.Grid().GetAvailableCenterTiles()) {
        if (!tile->RigBody() || !board.Grid().IsInPlay(tile->GetPosition())) continue;
        const Cell cell = board.Grid().NearestCell(tile->GetPosition());
        // Two tests in one: the set catches the second piece that claims a cell, and the grid's
        // own lookup must find this very piece there and no other.
        if (!taken.emplace(cell.x, cell.y).second || board.Grid().FindLyingIn(TileLayer::Center, cell) != tile.Get())
            return Fail("block {} shares ({}, {}) with another piece.", tile->BlockID(), cell.x, cell.y);
    }
    return {};
}

/// A goal of which no more can come needs its pieces on the board.
Result<> FindLostGoal(const PuzzleBoard& board) {
    const Level& level = board.CurrentLevel();
    // The count below proves a loss only where no further source can bring pieces, so a level with
    // several spawners passes unchecked.
    if (level.spawners.size() > 1) return {};
    const GameState& state = board.CurrentPuzzleStage().CurrentScore();
    for (const auto& each : level.goals) {
        const auto* goal = each->As<CollectObstacleBlockGoal>();
        if (!goal) continue;
        // What has been collected already counts, and the pieces on the board are added to it.
        int within = state.GetCollectBlockAmount(*goal);
        for (const TileLayer layer : kAllLayers) {
            for (const Ref<Tile>& tile : board.Grid().GetTileLayer(layer)) {
                if (IsBlockDestroyed(tile)) continue;
                const RowRef<BlockData> made = BlockTables::GetBlockData(tile->TileData().cloneBlockID);
                // A piece that makes the wanted block counts as the whole goal, any other as one
                // if it is of the wanted kind. For a goal of 10 with 4 collected, 5 pieces give 9
                // and fail, but one maker gives 14 and passes.
                within += made && made->baseID == goal->collect ? goal->amount : tile->BaseID() == goal->collect;
            }
        }
        // A level with more than one phase isn't blamed, whatever the count says.
        if (within < goal->amount && level.phases.size() <= 1)
            return Fail("only {} of the goal's {} pieces {} are left.", within, goal->amount, goal->collect);
    }
    return {};
}

/// A column that has landed hard lies squeezed, by up to half a block at its foot, and takes some seconds to stretch.
Result<> FindSharedCellForGood(const PuzzleBoard& board) {
    constexpr int kSecondsToStretch = 5;
    // The first look costs no time. Only a failure is looked at again, up to five times with a
    // second of play between, and the last result counts.
    Result<> sound = FindSharedCell(board);
    for (int second = 0; second < kSecondsToStretch && !sound; ++second) {
        player::Wait(1);
        sound = FindSharedCell(board);
    }
    return sound;
}

Result<> CheckAtRest(const PuzzleBoard& board) {
    // The first failure ends the row. The second check may let seconds pass, so the goals are
    // counted on the board as it lies after that. The three need the same signature to stand in
    // one list.
    for (const auto check : {CountPieces, FindSharedCellForGood, FindLostGoal}) {
        if (Result<> sound = check(board); !sound) return sound;
    }
    return {};
}

/// A round without a screen, on which boosters are used and pairs of specials are laid.
class BareRound {
public:
    explicit BareRound(Round& round) : mRound(round) {}

    // Board, IsOver, AwaitsMove, RegenCount, Tap and PlayAgain have twins in RealStage, because
    // the templates below call either class by these names.
    PuzzleBoard& Board() const { return mRound.Board(); }
    bool IsOver() const { return mRound.IsEndGame(); }
    bool AwaitsMove() const { return mRound.AwaitsMove(); }
    int RegenCount() const { return mRound.RegenCount(); }
    const PairLayer& Pairs() const { return mPairs; }

    void Tap(int tap, Random& finger) {
        // Every odd tap tries to lay a pair of specials first. When that doesn't work out, it
        // becomes a plain tap like the even ones.
        if (tap % 2 == 0 || !mPairs.LayAndTap(Board(), finger)) player::Tap(SomewhereOnTheBoard(Board(), finger));
        // One tap in twelve, on average, is followed by a booster.
        if (finger.Range(0, 12) == 0) UseABooster(finger);
    }

    // Can't fail, but returns a Result so that TapAtRandom can treat it like the one of RealStage.
    Result<> PlayAgain() {
        player::Wait(1.5f);
        mRound.Restart();
        return {};
    }

private:
    /// Also while blocks move.
    void UseABooster(Random& finger) {
        PuzzleBoard& board = Board();
        const Ref<Tile> tile = board.GetBoosterTouchTile(SomewhereOnTheBoard(board, finger));
        // Nothing happens without a piece under the finger or while moves aren't taken. The point
        // has been drawn by then, so the finger's later choices don't depend on this outcome.
        if (!tile || !mRound.TakesMoves() || !board.CurrentlyHandleInput()) return;
        // Half of the boosters are darts, which are given the piece itself; the others are bombs,
        // which are given its position.
        if (finger.Range(0, 2) == 0) {
            DartBooster hammer;
            hammer.SetResolveData(board, {tile}, {}, 1, 0);
            hammer.Resolve(board, 1, {});
        } else {
            constexpr int kThreeByThree = 6003;
            BombBooster bomb;
            bomb.SetResolveData(board, std::array{tile->GetPosition()}, kThreeByThree, 0);
            bomb.Resolve(board, 1, {});
        }
    }

    // Not owned: the round must outlive this object.
    Round& mRound;
    PairLayer mPairs;
};

/// The real stage with its windows. Only a finger acts on it, so a script can repeat the play.
class RealStage {
public:
    // Asked for at each call and not kept, so that callers get the board of the phase that is
    // current then. There must be a stage with such a board.
    static PuzzleBoard& Board() { return *Stage().CurrentPhaseBoard(); }
    static bool IsOver() { return Stage().IsEndGame() || Stage().GetOutcome() != game::Outcome::Playing; }
    static bool AwaitsMove() { return Stage().AwaitsMove(); }
    static int RegenCount() { return Stage().ContinueRegenCount(); }

    // The number of the tap is ignored. It is there because TapAtRandom passes it to both kinds of
    // game.
    static void Tap(int /*tap*/, Random& finger) { player::Tap(SomewhereOnTheBoard(Board(), finger)); }

    /// Buys each continue that it can. The way home from a kick-started stage leads to its beginning.
    static Result<> PlayAgain() {
        constexpr int kPatienceSeconds = 30;
        constexpr int kDearestContinue = 25;
        for (int second = 0; second < kPatienceSeconds; ++second) {
            player::Wait(1);
            // This is the way out as soon as the board can be played. The test also calls this
            // method right after the session's start, to get to the board for the first time.
            if (Stage().TakesTaps()) return {};
            constexpr std::array kButtons{"continue", "home", "close"};
            const bool canPay = CachingManager::Instance()->GetDiamondCount() >= kDearestContinue;
            // The order of the buttons is the order of preference. With 24 diamonds the search
            // begins at "home"; with 25 "continue" comes first.
            const auto button = std::find_if(kButtons.begin() + (canPay ? 0 : 1), kButtons.end(), play::CanTap);
            // Without a button to tap, this second counts as fine and the next look follows. A tap
            // that fails ends the attempt with its reason.
            if (Result<> tapped = button == kButtons.end() ? Result<>() : play::TapObject(*button); !tapped)
                return tapped;
        }
        return Fail("no window leads back to the board.");
    }

private:
    static PuzzleStageManager& Stage() { return *PuzzleStageManager::Instance(); }
};

/// It only looks, or the script would play another game. Each recolouring has ten seconds of its own, and
/// so has the refill after a long chain; a loft that fills through one breach may take as long as it makes headway.
Result<> WaitForTheTurnsEnd(const auto& game) {
    const PuzzleBoard& board = game.Board();
    const auto isFull = [&] { return board.Grid().GetFlow().Lack() == 0; };
    const auto hasMove = [&] { return board.Suggest().IsPossibleRandomMatch(); };
    bool wasStill = false;
    size_t mostPieces = 0;
    for (int ticks = 0, recolorings = game.RegenCount(); ticks < 10 * kTicksPerSecond; ++ticks) {
        // An ended game needs no further wait. Otherwise the board must take a move, lack no block
        // and hold a possible match, or CheckAtRest would judge it in the middle of a turn.
        if (game.IsOver() || (game.AwaitsMove() && isFull() && hasMove())) return {};
        player::Wait(kTickSeconds);
        // The exchange stores the new count and yields the old one, so each recolouring restarts
        // the clock once.
        if (std::exchange(recolorings, game.RegenCount()) != game.RegenCount()) ticks = 0;
        // Only the first time that the board lies still gives new time. A board that keeps
        // switching between still and busy can't stretch the wait by this.
        if (board.IsStill() && !std::exchange(wasStill, true)) ticks = 0;
        // Pieces are counted on whole seconds; on the ticks between, the zero can't beat the
        // record.
        const size_t pieces = ticks % kTicksPerSecond == 0 ? board.Grid().GetAvailableCenterTiles().size() : 0;
        // Headway is a new record, not mere change. Of the counts 40, 43 and 43 the first sets the
        // record, the second restarts the ten seconds and the third does nothing.
        if (pieces > mostPieces && std::exchange(mostPieces, pieces) > 0) ticks = 0;
    }
    // Names the first condition that isn't met, in the order in which a turn comes to its end.
    return Fail("after ten seconds the board {}.", !board.IsStill()     ? "is still busy"
                                                   : !game.AwaitsMove() ? "still moves"
                                                   : !isFull()          ? "still lacks blocks"
                                                                        : "has no move, and isn't recoloured");
}

Result<> TapAtRandom(auto& game, Random& finger, int taps) {
    for (int tap = 0; tap < taps; ++tap) {
        game.Tap(tap, finger);
        // After about a third of the taps the finger goes on within 0 to 29 ticks, without waiting
        // for the turn or checking the board. If the game has ended meanwhile, the lines below
        // begin it again.
        if (finger.Range(0, 3) == 0) {
            player::Wait(kTickSeconds * static_cast<float>(finger.Range(0, 30)));
            if (!game.IsOver()) continue;
        }
        if (Result<> ended = WaitForTheTurnsEnd(game); !ended) return ended;
        // An ended game is started anew instead of checked, since the wait above lets it pass in
        // whatever state its board is.
        if (Result<> sound = game.IsOver() ? game.PlayAgain() : CheckAtRest(game.Board()); !sound) return sound;
    }
    return {};
}

Result<> PlayLong(auto& game, uint64_t seed) {
    Random finger(seed);
    // A leak shows in each fifth of the play, a window that opens for the first time only in one.
    constexpr int kParts = 5;
    int64_t before = 0;
    int64_t leastGrowth = std::numeric_limits<int64_t>::max();
    for (int part = 0; part < kParts; ++part) {
        if (Result<> played = TapAtRandom(game, finger, Taps() / kParts); !played) return played;
        // The number of bytes that glibc has handed out and not got back.
        const auto inUse = static_cast<int64_t>(mallinfo2().uordblks);
        // The first part only sets the base, which leaves four growths. With 900'000, 20'000,
        // 10'000 and 30'000 the least is 10'000 and the play passes; a loss of 200'000 in each
        // part fails.
        if (part > 0) leastGrowth = std::min(leastGrowth, inUse - before);
        before = inUse;
    }
    if (leastGrowth > kBytesOfGrowth)
        return Fail("memory keeps growing, by {} bytes in a fifth of the play.", leastGrowth);
    return {};
}

class LongRandomPlaySoak : public testing::TestWithParam<std::string> {
protected:
    static Path LevelFile() { return game::ProjectFolder() / "content/levels" / GetParam(); }

private:
    // As a member it is there before the test's body begins and until after it ends, so it spans
    // the engine's start and end too.
    NoErrors mNoErrors;
};

TEST_P(LongRandomPlaySoak, HoldsWithBoostersAndPairs) {
    const Engine engine(HeadlessOptions());
    play::StartContent::Instance()->Start();
    const Result<Level> level = ReadLevelFromDisk(LevelFile());
    // If the level can't be read, its reason is handed on, and the one assertion below reports
    // either failure.
    const Result<Round*> round = level ? Round::Start(RoundPlan::ForLevel(*level)) : level.Why();
    ASSERT_TRUE(round) << round.Reason();

    BareRound game(**round);
    const Result<> played = PlayLong(game, 1);
    ASSERT_TRUE(played) << played.Reason();
    // Each level answers for its share of the total: with 50 levels, the rarest pair must have
    // been laid twice in this one.
    EXPECT_GE(game.Pairs().TimesOfTheRarest() * std::ssize(ShippedLevels()), kTimesOfEachPair);
}

TEST_P(LongRandomPlaySoak, HoldsInTheRealStage) {
    play::Options options;
    options.level = LevelFile();
    options.seed = 2;
    const Path script = game::ProjectFolder() / fmt::format("build/level-{}.play", LevelFile().stem().string());
    // The session and the recorder live inside the lambda, so both have ended before the result is
    // judged and the script is kept or removed.
    const auto playAndRecord = [&]() -> Result<> {
        const play::Session session(options);
        const Recorder recorder(script, options.Heading());
        RealStage game;
        const Result<> begun = RealStage::PlayAgain();
        // One seed serves both the session and the finger, so the same number repeats the whole
        // play.
        return begun ? PlayLong(game, *options.seed) : begun;
    };
    const Result<> played = playAndRecord();
    ASSERT_TRUE(played && !HasFailure()) << (played ? "An error is logged." : played.Reason())
                                         << "\nTo see it again: ./play --script " << script.string();
    // A failed assertion leaves the test before this line, so the script of a failed play stays
    // for another look.
    std::filesystem::remove(script);
}

// GoogleTest uses the stems as test names. They must differ from each other and consist of
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, LongRandomPlaySoak, testing::ValuesIn(ShippedLevels()),
                         [](const auto& each) { return Path(each.param).stem().string(); });

} // namespace
} // namespace app
