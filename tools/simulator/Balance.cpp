#include "simulator/Balance.h"

#include "engine/core/Text.h"

#include <numeric>

namespace simulator {
namespace {

struct Aim {
    float shareWon;
    int spareMoves; ///< At least, in the middling play.
};

constexpr Aim kTeaching{0.98f, 7};
constexpr Aim kEasy{0.97f, 5};
constexpr Aim kNormal{0.88f, 4};
constexpr Aim kTest{0.72f, 0};
constexpr Aim kHard{0.57f, 0};
constexpr int kFewestMoves = 14;
constexpr std::array kStarShares{0.2f, 0.5f, 0.8f};
constexpr int kScoreStep = 50;

Aim AimOf(int stageNumber) {
    constexpr std::array kWave{kHard, kEasy, kEasy, kNormal, kNormal, kTest, kEasy, kEasy, kNormal, kNormal};
    if (stageNumber <= 10) return stageNumber == 10 ? kNormal : kTeaching;
    return kWave[stageNumber % kWave.size()];
}

/// The least value that so great a share doesn't exceed; 0 of none.
int Percentile(std::vector<int> values, float share) {
    if (values.empty()) return 0;
    std::ranges::sort(values);
    const int rank = static_cast<int>(std::ceil(share * static_cast<float>(values.size()) - 0.001f));
    return values[std::max(rank, 1) - 1];
}

/// As they are written, quotes and all.
std::vector<std::string> CellsOf(std::string_view line) {
    std::vector<std::string> cells(1);
    for (bool isQuoted = false; const char letter : line) {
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
    return static_cast<float>(wins) / static_cast<float>(all.size());
}

int Plays::MovesToWin(float share) const {
    std::vector<int> moves;
    for (const Play& play : all) moves.push_back(play.isWon ? play.moves : play.moves + 1);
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

float Plays::Mean(int Play::* count) const {
    const int sum = std::transform_reduce(all.begin(), all.end(), 0, std::plus(), std::mem_fn(count));
    return static_cast<float>(sum) / static_cast<float>(all.size());
}

Balance SuggestBalance(int stageNumber, const Plays& seeker) {
    const Aim aim = AimOf(stageNumber);
    Balance balance{
        std::max({seeker.MovesToWin(aim.shareWon), seeker.MovesToWin(0.5f) + aim.spareMoves, kFewestMoves})};
    std::vector<int> scores;
    for (const Play& play : seeker.all) {
        if (play.isWon && play.moves <= balance.moves)
            scores.push_back(play.score + CalcStageClearBonusScore(balance.moves - play.moves));
    }
    for (int last = 0; const float share : kStarShares) {
        last = std::max(Percentile(scores, share) / kScoreStep * kScoreStep, last + kScoreStep);
        balance.starScores.push_back(last);
    }
    return balance;
}

Result<std::string> WithBalances(std::string_view table, const std::map<int, Balance>& balances) {
    std::vector<std::string_view> lines = Split(Trim(table), '\n');
    const std::vector<std::string> names = CellsOf(lines.empty() ? "" : lines.front());
    const size_t moves = std::ranges::find(names, "limitValue") - names.begin();
    const size_t stars = std::ranges::find(names, "starScore") - names.begin();
    if (std::max(moves, stars) == names.size()) return Fail("the stage table lacks limitValue or starScore.");

    std::string text;
    for (const std::string_view line : lines) {
        std::vector<std::string> cells = CellsOf(line);
        const auto balance = balances.find(ParseNumber<int>(cells.front()).value_or(0));
        if (balance != balances.end() && cells.size() == names.size()) {
            cells[moves] = std::to_string(balance->second.moves);
            cells[stars] = fmt::format("\"{{{}}}\"", fmt::join(balance->second.starScores, ","));
        }
        text += fmt::format("{}\n", fmt::join(cells, ","));
    }
    return text;
}

} // namespace simulator
