/*
 * Turns the results of simulated plays into a move limit and star scores for each stage, and
 * writes them into the text of the stage table. Aims by stage number say how large a share of the
 * plays should be won. Two sets of plays count, a goal-seeker's and a careless bot's: SuggestMoves
 * picks a limit that suits both, and SuggestStarScores sets the stars by the scores of wins. Those
 * scores depend on the limit, so it has to be settled first.
 */
#include "simulator/Balance.h"

#include "engine/core/Text.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/tables/rows/BlockRows.h"

#include <numeric>

namespace simulator {
namespace {

struct Aim {
    float shareWon;
    int spareMoves; ///< At least, in the middling play.
};

/// The aims of the stages up to `lastStage`.
struct Chapter {
    int lastStage;
    Aim easy, normal, test, hard;
};

// Sorted by lastStage, because the search takes the first chapter that reaches the stage: 10 is in
// the first, 11 in the second. The open end of the last one makes sure that something is found.
constexpr std::array kChapters{
    Chapter{10, {0.98f, 6}, {0.97f, 6}, {0.97f, 6}, {0.90f, 5}},
    Chapter{20, {0.97f, 5}, {0.89f, 4}, {0.70f, 0}, {0.58f, 0}},
    Chapter{30, {0.97f, 5}, {0.88f, 4}, {0.70f, 0}, {0.54f, 0}},
    Chapter{40, {0.96f, 4}, {0.85f, 3}, {0.67f, 0}, {0.47f, 0}},
    Chapter{std::numeric_limits<int>::max(), {0.98f, 4}, {0.88f, 0}, {0.70f, 0}, {0.50f, 0}},
};

/// What the careless bot wins of the stages up to `lastStage`.
struct CarelessAim {
    int lastStage;
    float shareWon;
    float margin; ///< Tuning adds this, so that the share holds in 200 plays with other chance too.
};

constexpr std::array kCarelessAims{
    CarelessAim{10, 0.90f, 0.06f},
    CarelessAim{14, 0.70f, 0.10f},
    CarelessAim{15, 0.50f, 0.12f},
    CarelessAim{19, 0.70f, 0.10f},
    CarelessAim{std::numeric_limits<int>::max(), 0.15f, 0.08f}, // Below that, some lose ten times in a row and more.
};

constexpr int kChallengesThatTeach = 6;
constexpr int kFewestMoves = 14;
/// So many of the goal-seeker's wins stay below the second and the third star.
constexpr std::array kStarShares{0.5f, 0.8f};
/// Where nobody has told the player of special blocks yet.
constexpr std::array kFirstStarShares{0.05f, 0.5f};
constexpr int kLastStageWithoutSpecials = 2;
constexpr int kScoreStep = 50;

Aim AimOf(int stageNumber) {
    const auto& [lastStage, easy, normal, test, hard] =
        *std::ranges::lower_bound(kChapters, stageNumber, {}, &Chapter::lastStage);
    if (stageNumber >= kFirstChallengeNumber)
        return stageNumber - kFirstChallengeNumber < kChallengesThatTeach ? easy : test;
    // The last digit of the stage number picks the aim. Stage 13 gets the normal one of its
    // chapter, 0.89 with 4 spare moves, and stage 20 the hard one, 0.58.
    const std::array wave{hard, easy, easy, normal, normal, test, easy, easy, normal, normal};
    return wave[stageNumber % wave.size()];
}

const CarelessAim& FindCarelessAim(int stageNumber) {
    return *std::ranges::lower_bound(kCarelessAims, stageNumber, {}, &CarelessAim::lastStage);
}

/// One move is worth several points of the share, so the limit that first reaches it may lie further off than the last
/// that doesn't.
int LimitNearest(float share, const Plays& seeker) {
    const int enough = seeker.MovesToWin(share);
    // For a share of 0.70, let 20 moves win 0.80 and 19 win 0.65: 0.10 over is more than 0.05
    // under, so the limit is 19. At a tie the higher limit stays.
    const bool isTooMuch = seeker.ShareWonWithin(enough) - share > share - seeker.ShareWonWithin(enough - 1);
    return isTooMuch ? enough - 1 : enough;
}

/// The least value that so great a share doesn't exceed; 0 of none.
int Percentile(std::vector<int> values, float share) {
    if (values.empty()) return 0;
    std::ranges::sort(values);
    // Ranks count from 1: of 10 values, a share of 0.8 takes the 8th and 0.85 the 9th. The small
    // subtraction keeps a product that rounding left just above a whole number from moving up a
    // rank.
    const int rank = static_cast<int>(std::ceil(share * static_cast<float>(values.size()) - 0.001f));
    return values[std::max(rank, 1) - 1];
}

/// Of the blocks that count for the goal.
int LeastBlockScore(const CollectBlockGoal& goal) {
    const RowRef<BlockData> named = BlockTables::GetBlockData(goal.collect);
    if (!named) return 0;
    int least = named->score;
    for (const RowRef<BlockData>& block : TableStore::Rows<BlockData>()) {
        // A base goal counts all blocks of the same base, so the cheapest of them sets the least
        // score.
        if (goal.isBase && block->baseID == named->baseID) least = std::min(least, block->score);
    }
    return least;
}

/// As they are written, quotes and all.
std::vector<std::string> CellsOf(std::string_view line) {
    std::vector<std::string> cells(1);
    for (bool isQuoted = false; const char letter : line) {
        // Commas between quotes don't split: 7,"{1,2}",x has three cells. The quotes stay in the
        // cells, so joining them with commas gives the line back.
        isQuoted ^= letter == '"';
        if (letter == ',' && !isQuoted) cells.emplace_back();
        else cells.back() += letter;
    }
    return cells;
}

} // namespace

float Plays::ShareWonWithin(int moves) const {
    const auto wins =
        std::ranges::count_if(all, [moves](const Play& play) { return play.isWon && play.moves <= moves; });
    // There must be at least one play, as in Mean.
    return static_cast<float>(wins) / static_cast<float>(all.size());
}

int Plays::MovesToWin(float share) const {
    // A lost play counts as one move more than the longest play, so it sorts behind the wins. If 6
    // of 10 plays are won, a share of 0.7 falls on the 7th value and gives this number.
    const int never = all.empty() ? 0 : std::ranges::max(all, {}, &Play::moves).moves + 1;
    std::vector<int> moves;
    for (const Play& play : all) moves.push_back(play.isWon ? play.moves : never);
    return Percentile(moves, share);
}

float Plays::MovesLeft(int limit) const {
    float left = 0;
    float wins = 0;
    for (const Play& play : all) {
        if (!play.isWon || play.moves > limit) continue;
        left += static_cast<float>(limit - play.moves);
        ++wins;
    }
    return wins > 0 ? left / wins : 0;
}

std::vector<int> Plays::WinningScores(int limit) const {
    std::vector<int> scores;
    for (const Play& play : all) {
        if (play.isWon && play.moves <= limit)
            scores.push_back(play.score + CalcStageClearBonusScore(limit - play.moves));
    }
    return scores;
}

float Plays::Mean(int Play::* count) const {
    const int sum = std::transform_reduce(all.begin(), all.end(), 0, std::plus(), std::mem_fn(count));
    return static_cast<float>(sum) / static_cast<float>(all.size());
}

float CarelessAimOf(int stageNumber) {
    return FindCarelessAim(stageNumber).shareWon;
}

float SeekerAimOf(int stageNumber) {
    return AimOf(stageNumber).shareWon;
}

Result<Level> LoadLevelOf(const StageTableBase& stage) {
    const RowRef<StageMapTable> map = TableStore::GetNullableData<StageMapTable>(stage.stage);
    if (!map || map->mapId.empty()) return Fail("Stage {} names no level.", stage.index);
    return LoadLevelFile(map->mapId.front());
}

int LeastWinningScore(const Level& level) {
    int paid = 0;
    int askedFor = 0;
    for (const std::shared_ptr<Goal>& goal : level.goals) {
        if (const auto* blocks = dynamic_cast<const CollectBlockGoal*>(goal.get()))
            paid += blocks->amount * LeastBlockScore(*blocks);
        if (const auto* points = dynamic_cast<const ReachScoreGoal*>(goal.get()))
            askedFor = std::max(askedFor, points->score);
    }
    // The greater of the two, not the sum, as points for collected blocks also count towards a
    // score goal. 20 blocks of 10 points and a goal of 500 give 500.
    return std::max(paid, askedFor);
}

int SuggestMoves(int stageNumber, const Plays& seeker, const Plays& careless) {
    const Aim aim = AimOf(stageNumber);
    int moves = std::max(LimitNearest(aim.shareWon, seeker), kFewestMoves);
    // Each step from here on can only raise the limit. For stage 13, let the nearest limit be 15
    // and the middling win take 13 moves: 13 + 4 spare ones make 17. If the careless bot needs 16
    // for its 0.70 + 0.10, it stays at 17.
    if (aim.spareMoves > 0) moves = std::max(moves, seeker.MovesToWin(0.5f) + aim.spareMoves);
    const CarelessAim& promised = FindCarelessAim(stageNumber);
    return std::max(moves, careless.MovesToWin(promised.shareWon + promised.margin));
}

std::vector<int> SuggestStarScores(int stageNumber, int leastWinningScore, const std::vector<int>& winningScores) {
    const auto roundDown = [](int score) { return score / kScoreStep * kScoreStep; };
    // One point less before rounding puts the first star below the least winning score even when
    // that is a multiple of 50: 500 gives 450.
    std::vector<int> stars{roundDown(leastWinningScore - 1)};
    for (const float share : stageNumber <= kLastStageWithoutSpecials ? kFirstStarShares : kStarShares)
        stars.push_back(std::max(roundDown(Percentile(winningScores, share)), stars.back() + kScoreStep));
    return stars;
}

Result<std::string> WithBalances(std::string_view table, const std::map<int, Balance>& balances) {
    std::vector<std::string_view> lines = Split(Trim(table), '\n');
    const std::vector<std::string> names = CellsOf(lines.empty() ? "" : lines.front());
    const size_t moves = std::ranges::find(names, "limitValue") - names.begin();
    const size_t stars = std::ranges::find(names, "starScore") - names.begin();
    // A name that isn't found gives names.size() as its index, so the greater index shows whether
    // either is missing.
    if (std::max(moves, stars) == names.size()) return Fail("the stage table lacks limitValue or starScore.");

    std::string text;
    for (const std::string_view line : lines) {
        std::vector<std::string> cells = CellsOf(line);
        // The first cell must hold the stage number. The heading has none there and counts as 0,
        // so it stays as it is unless `balances` has an entry for 0.
        const auto balance = balances.find(ParseNumber<int>(cells.front()).value_or(0));
        if (balance != balances.end() && cells.size() == names.size()) {
            cells[moves] = std::to_string(balance->second.moves);
            // The list has commas of its own, so it needs the quotes to stay one cell:
            // "{450,500,700}".
            cells[stars] = fmt::format("\"{{{}}}\"", fmt::join(balance->second.starScores, ","));
        }
        text += fmt::format("{}\n", fmt::join(cells, ","));
    }
    return text;
}

} // namespace simulator
