/*
 * Plays random turns on a real, headless board and repeats each one on plain Box2D bodies laid out
 * alike, then compares the times. Twins holds both scenes, and a turn pops the same places and
 * refills the same columns on each side. Bodies are matched to tiles by position only, so both
 * scenes must settle before the next turn. The time of a bare tick also serves as the unit for the
 * group search and the recolouring. At the end, a board at rest must allocate nothing.
 */
#include "bench/BareBlocks.h"
#include "bench/Bench.h"
#include "engine/physics/Physics.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "play/StartContent.h"
#include "support/Allocations.h"
#include "support/BoardRound.h"
#include "support/EngineTest.h"

namespace game {
namespace {

constexpr int kWidth = 9;
// The hidden rows make up the rest of the 12, which gives the 9 * 12 = 108 blocks.
constexpr int kHeight = 12 - Flow::kHiddenRows;
constexpr int kFreezeTicks = 8;

/// A full board of 108 blocks, and the same bodies in Box2D alone.
class Twins {
public:
    explicit Twins(BareBlocks::Sleep sleep)
        : mBare(FlowGrid{kWidth, kHeight, std::vector(kWidth * kHeight, FlowCell::Open)}, sleep) {
        play::StartContent::Instance()->Start();
        // The goal is far more than the hundred turns of RatioOfTurns can pop, even at 108 blocks
        // a turn, so it isn't reached while measuring.
        std::string drawing = "colors: red blue green yellow\ngoals: 99999 red\n";
        for (int row = 0; row < kHeight; ++row) drawing += std::string(kWidth, '.') + '\n';
        mRound = &BoardRound::Create();
        ASSERT(mRound->Begin(BoardRound::LevelOf(drawing)));
        PhysicsSettings settings = BoardPhysicsSettings();
        settings.allowsSleep = sleep == BareBlocks::Sleep::On;
        Physics::Get().BeginWorld(settings);
        Tick(2 * kTicksPerSecond);
        // Copied only after the board has had two seconds to settle, so the bodies start where the
        // tiles came to rest.
        for (const Ref<Tile> tile : Board().Grid().CenterLayer()) mBodies.push_back(mBare.AddBlock(PlaceOf(*tile)));
        TickBare(2 * kTicksPerSecond);
    }

    PuzzleBoard& Board() const { return mRound->Board(); }
    void Tick(int count) {
        for (int tick = 0; tick < count; ++tick) mEngine.Tick();
    }
    void TickBare(int count) {
        for (int tick = 0; tick < count; ++tick) mBare.Tick();
    }

    /// The seconds that a tap and so many ticks take on the board, and the same pop and refill on the bare scene.
    /// While the board's blocks are frozen, the bare ones don't move either.
    std::pair<double, double> PlayTurn(int ticks) {
        // The pick below needs at least one move in the list.
        if (Board().IsNeedRegenLevel()) Board().RecolorBlocks();
        const std::vector<PuzzleMove> moves = Board().ListMoves();
        const PuzzleMove& move = moves[mRandom.Range(0, static_cast<int>(moves.size()))];
        // Noted before the move, which takes these tiles off the board.
        std::vector<b2Vec2> popped;
        for (const Ref<Tile> tile : move.tiles) popped.push_back(PlaceOf(*tile));

        const double ours = bench::Time([&] {
            Board().MakeMove(move);
            Tick(ticks);
        });
        const double bare = bench::Time([&] {
            for (const b2Vec2 place : popped) RemoveBareAt(place);
            TickBare(kTicksToRefill);
            for (const b2Vec2 place : popped) {
                AddBareUnder(std::round(place.x));
                TickBare(1);
            }
            // Brings the bare side to ticks - kFreezeTicks in all. With 3 popped blocks it is 12 +
            // 3 + (ticks - 8 - 12 - 3) = ticks - 8. So ticks should be at least 20 plus the popped
            // blocks; below that this call does nothing and the bare side runs too long.
            TickBare(ticks - kFreezeTicks - kTicksToRefill - static_cast<int>(popped.size()));
        });
        // Not timed: both sides settle, so that the next turn finds each body near its tile.
        Tick(kTicksPerSecond);
        TickBare(kTicksPerSecond);
        return {ours, bare};
    }

    /// Of twenty turns: the best of several tries.
    double RatioOfTurns(int ticks) {
        double best = std::numeric_limits<double>::max();
        for (int round = 0; round < 5; ++round) {
            std::pair<double, double> sum;
            for (int turn = 0; turn < 20; ++turn) {
                const auto [ours, bare] = PlayTurn(ticks);
                sum = {sum.first + ours, sum.second + bare};
            }
            // Times are summed over the twenty turns before dividing, so one very short turn can't
            // decide the ratio.
            best = std::min(best, sum.first / sum.second);
        }
        return best;
    }

private:
    static constexpr int kTicksToRefill = 12;

    b2Vec2 PlaceOf(const Tile& tile) const {
        const Vec2 place = (tile.GetPosition() - Board().Grid().GetTilePos({0, 0})) / kCellSize;
        return {place.x, place.y};
    }
    void RemoveBareAt(b2Vec2 place) {
        // Each body found is erased at once, so two popped places can't take the same one.
        const auto nearest = std::ranges::min_element(
            mBodies, {}, [place](b2Body* body) { return b2Distance(body->GetPosition(), place); });
        mBare.Remove(*nearest);
        mBodies.erase(nearest);
    }
    void AddBareUnder(float column) {
        // Starts at the twelfth row, y 1 - 12 = -11, or one cell below the lowest body of the
        // column if that is deeper: with a body at -11.5 the new one comes in at -12.5. Blocks
        // added in turn to one column therefore queue up without overlapping.
        float y = 1 - kHeight - Flow::kHiddenRows;
        for (const b2Body* body : mBodies) {
            if (std::abs(body->GetPosition().x - column) < 0.5f) y = std::min(y, body->GetPosition().y - 1);
        }
        mBodies.push_back(mBare.AddBlock({column, y}));
    }

    Engine mEngine{HeadlessOptions()};
    BareBlocks mBare;
    std::vector<b2Body*> mBodies;
    BoardRound* mRound = nullptr;
    // A fixed seed, so each run draws from the same sequence.
    Random mRandom{1};
};

BENCH(board) {
    {
        Twins twins(BareBlocks::Sleep::Off);
        bench::AtMost("board/second-after-a-pop-to-bare", twins.RatioOfTurns(kTicksPerSecond), 1.3);

        // Ten ticks are timed together and divided, as a single one is short for the clock.
        const auto bareTick = [&] { return bench::Time([&] { twins.TickBare(10); }) / 10; };
        const auto search = [&] { return bench::Time([&] { twins.Board().Suggest().MarkPossibleSwaps(); }); };
        bench::AtMost("board/group-search-in-steps", bench::BestRatio(50, search, bareTick), 1);
        const auto recolor = [&] {
            twins.Tick(1);
            return bench::Time([&] {
                // The answer is dropped; the call is here so that its cost counts too.
                twins.Board().IsNeedRegenLevel();
                twins.Board().RecolorBlocks();
            });
        };
        bench::AtMost("board/recolouring-in-steps", bench::BestRatio(50, recolor, bareTick), 5);
    }
    Twins twins(BareBlocks::Sleep::On);
    bench::AtLeast("board/round-speed-to-bare", 1 / twins.RatioOfTurns(kTicksPerSecond), 0.7);
    // Seconds spent on one second of play: 0.0125 would be 80 times real time, and 60 allows about
    // 16.7 ms.
    bench::AtLeast("board/round-times-real-time", 1 / twins.PlayTurn(kTicksPerSecond).first, 60);
    twins.Tick(5 * kTicksPerSecond);
    const size_t before = AllocationCount();
    twins.Tick(kTicksPerSecond);
    bench::AtMost("board/allocations-at-rest", static_cast<double>(AllocationCount() - before), 0);
}

} // namespace
} // namespace game
