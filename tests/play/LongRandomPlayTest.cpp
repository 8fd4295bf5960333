// A restless finger on every shipped level, in the whole game. It also taps while blocks still move.

#include "app/Folders.h"
#include "app/Session.h"
#include "app/stages/StageList.h"
#include "engine/core/Assets.h"
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/match/PuzzleSuggest.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "script/Player.h"
#include "script/Recorder.h"
#include "simulator/Casting.h"
#include "support/NoErrors.h"
#include "support/PairLayer.h"

#include <malloc.h>

namespace app {
namespace {

constexpr int kTaps = 300;
constexpr int kSeeds = __has_feature(address_sanitizer) ? 1 : 2;
/// Over all levels.
constexpr int kTimesOfEachPair = 100;
/// Pools still grow a little in the second half, to their next record.
constexpr size_t kBytesOfGrowth = 400'000;

std::vector<std::string> ShippedLevels() {
    std::vector<std::string> names = FolderSource(ProjectFolder() / "content/levels").List("");
    std::erase_if(names, [](const std::string& name) { return name.ends_with(".md"); });
    std::ranges::sort(names);
    return names;
}

Vec2 SomewhereOnTheBoard(const PuzzleBoard& board, Random& finger) {
    const Level& level = board.CurrentLevel();
    const LevelPhase* phase = level.GetPhaseData(board.GetCurrentPhaseNum());
    const int row = phase ? finger.Range(phase->endPos, phase->startPos + 2) : finger.Range(0, level.height + 1);
    const Vec2 aside = Vec2{finger.Range(-0.5f, 0.5f), finger.Range(-0.5f, 0.5f)} * kCellSize;
    const Vec2 point =
        PuzzleCamera::Instance()->WorldToScreen(board.Grid().GetTilePos({finger.Range(0, level.width), row}) + aside);
    constexpr float kAboveTheConsoleButton = 390;
    return {std::round(point.x), std::max(std::round(point.y), kAboveTheConsoleButton)};
}

Result<> CountPieces(const PuzzleBoard& board) {
    const PuzzleTileGrid& grid = board.Grid();
    const Level& level = board.CurrentLevel();
    std::set<const Tile*> listed;
    int blocks = 0;
    for (const TileLayer layer : kAllLayers) {
        for (const Ref<Tile>& tile : grid.GetTileLayer(layer)) {
            if (!tile || tile->IsDestroyed()) continue;
            if (!listed.insert(tile.Get()).second) return Fail("block {} is listed twice.", tile->BlockID());
            if (tile->HasFlag(TileFlags::ExplodeLocked)) return Fail("block {} stays locked.", tile->BlockID());
            blocks += tile->GetBlockType() == BlockType::Normal;
            const Cell cell = grid.NearestCell(tile->GetPosition());
            if (cell.y < 0 || level.IsHole(cell.x, std::min(cell.y, level.height - 1)))
                return Fail("block {} has slipped to ({}, {}).", tile->BlockID(), cell.x, cell.y);
        }
    }
    const size_t shown = board.Object().FindAllBelow<Tile>(Inactive::Skip).size();
    if (shown != listed.size()) return Fail("{} pieces are shown, but {} are listed.", shown, listed.size());

    const int kept = level.GetSpawnerFromGroup(1)->availableCount;
    if (blocks > kept + level.width) return Fail("there are {} blocks for {} places.", blocks, kept);
    return {};
}

/// It only looks, or the script would play another game. Each recolouring has ten seconds of its own, and
/// so has the refill after a long chain.
Result<> WaitForTheTurnsEnd(const Round& round) {
    const PuzzleBoard& board = round.Board();
    const auto isFull = [&] { return board.Grid().GetFlow().Lack() == 0; };
    const auto hasMove = [&] { return board.Suggest().IsPossibleRandomMatch(); };
    bool wasStill = false;
    for (int ticks = 0, recolorings = round.RegenCount(); ticks < 10 * kTicksPerSecond; ++ticks) {
        if (round.IsEndGame() || (round.AwaitsMove() && isFull() && hasMove())) return {};
        player::Wait(kTickSeconds);
        if (std::exchange(recolorings, round.RegenCount()) != round.RegenCount()) ticks = 0;
        if (board.IsStill() && !std::exchange(wasStill, true)) ticks = 0;
    }
    return Fail("after ten seconds the board {}.", !board.IsStill()      ? "is still busy"
                                                   : !round.AwaitsMove() ? "still moves"
                                                   : !isFull()           ? "still lacks blocks"
                                                                         : "has no move, and isn't recoloured");
}

Result<> TapRetry() {
    player::Wait(1.5f);
    for (const SceneObject* card : {UIRoot::Get().Object().FindChild("won/again", Depth::Descendants),
                                    UIRoot::Get().Object().FindChild("lost/retry", Depth::Descendants)}) {
        if (!card->IsActive()) continue;
        player::Tap(UIRoot::Get().GetCamera().WorldToScreen(card->WorldPosition()));
        return {};
    }
    return Fail("the round has ended without a result.");
}

/// Also while blocks move. What is still in hand after two tries is put down again.
void UseABooster(Round& round, Random& finger) {
    constexpr std::array kButtons{"boosters/hammer", "boosters/bomb", "boosters/brush"};
    const auto tapButton = [&](int tool) {
        const SceneObject& button = *UIRoot::Get().Object().FindChild(kButtons.at(tool), Depth::Descendants);
        player::Tap(UIRoot::Get().GetCamera().WorldToScreen(button.WorldPosition()));
    };
    const int tool = finger.Range(0, kButtons.size());
    tapButton(tool);
    for (int tries = 0; tries < 2 && round.Boosters().ToolInHand(); ++tries) {
        player::Wait(0.4f);
        player::Tap(SomewhereOnTheBoard(round.Board(), finger));
    }
    if (round.Boosters().ToolInHand()) tapButton(tool);
}

Result<> TapAtRandom(Round& round, Random& finger, PairLayer* pairs, int taps) {
    for (int tap = 0; tap < taps; ++tap) {
        const bool hasTapped = pairs && tap % 2 == 1 && pairs->LayAndTap(round.Board(), finger);
        if (!hasTapped) player::Tap(SomewhereOnTheBoard(round.Board(), finger));
        if (finger.Range(0, 12) == 0) UseABooster(round, finger);
        if (finger.Range(0, 3) == 0) {
            player::Wait(kTickSeconds * static_cast<float>(finger.Range(0, 30)));
            if (!round.IsEndGame()) continue;
        }
        if (Result<> ended = WaitForTheTurnsEnd(round); !ended) return ended;
        if (Result<> sound = round.IsEndGame() ? TapRetry() : CountPieces(round.Board()); !sound) return sound;
    }
    return {};
}

Result<> PlayLong(const Options& options, const Path& script, PairLayer* pairs) {
    const Session session(options);
    const Recorder recorder(script, options.Heading());
    Round* round = World::Get().FindFirst<StageList>(Inactive::Skip)->CurrentRound();
    if (!round) return Fail("the level doesn't load.");

    Random finger(*options.seed);
    if (Result<> played = TapAtRandom(*round, finger, pairs, kTaps / 2); !played) return played;
    const size_t halfway = mallinfo2().uordblks;
    if (Result<> played = TapAtRandom(*round, finger, pairs, kTaps / 2); !played) return played;
    if (const size_t now = mallinfo2().uordblks; now > halfway + kBytesOfGrowth)
        return Fail("memory has grown by {} bytes.", now - halfway);
    return {};
}

class LongRandomPlay : public testing::TestWithParam<std::string> {};

TEST_P(LongRandomPlay, Holds) {
    const NoErrors noErrors;
    const Path level = ProjectFolder() / "content/levels" / GetParam();
    PairLayer pairs;
    for (uint64_t seed = 1; seed <= kSeeds; ++seed) {
        const Path script = ProjectFolder() / fmt::format("build/level-{}-seed-{}.play", level.stem().string(), seed);
        // A script holds only what a finger did, so it can't repeat a play with pairs.
        const bool laysPairs = seed == 1;
        const Result<> played =
            PlayLong({.level = level, .seed = seed, .developerTools = false}, script, laysPairs ? &pairs : nullptr);
        const std::string again =
            laysPairs ? "./test LongRandomPlay.Holds/" + level.stem().string() : "./play --script " + script.string();
        ASSERT_TRUE(played && !HasFailure()) << fmt::format("With seed {}, {}\nTo see it again: {}", seed,
                                                            played ? "an error is logged." : played.Reason(), again);
        std::filesystem::remove(script);
    }
    EXPECT_GE(pairs.TimesOfTheRarest() * std::ssize(ShippedLevels()), kTimesOfEachPair);
}

INSTANTIATE_TEST_SUITE_P(, LongRandomPlay, testing::ValuesIn(ShippedLevels()),
                         [](const auto& each) { return Path(each.param).stem().string(); });

} // namespace
} // namespace app
