#pragma once

#include "simulator/Play.h"

namespace simulator {

/// The weekly challenge has the indexes from 20001 on, and so these numbers.
constexpr int kFirstChallengeNumber = 10001;

/// What the stage table says about how hard a stage is.
struct Balance {
    int moves = 0;
    std::vector<int> starScores;
};

/// The plays of one bot on one stage. Those without a limit tell how it would have done under any limit.
struct Plays {
    std::vector<Play> all;

    bool IsEverWon() const { return std::ranges::any_of(all, &Play::isWon); }
    /// 0 to 1.
    float ShareWonWithin(int moves) const;
    /// The fewest moves with which that share is won. A lost play counts as one move longer than the longest.
    int MovesToWin(float share) const;
    /// The mean, over the wins.
    float MovesLeft(int limit) const;
    /// With the bonus for the moves left.
    std::vector<int> WinningScores(int limit) const;
    /// The mean, over all plays.
    float Mean(int Play::* count) const;
};

/// The share of its plays that the careless bot must win.
float CarelessAimOf(int stageNumber);
/// What the goal-seeker should win, unless the careless bot needs more moves.
float SeekerAimOf(int stageNumber);

Result<Level> LoadLevelOf(const StageTableBase& stage);

/// What the goals pay by themselves. No win scores less.
int LeastWinningScore(const Level& level);

/// From two bots' plays without a limit. Stages come in waves of ten: the fifth is a test, the tenth is
/// hard, and two easy ones follow each of these. The first ten teach, and are easy throughout; later waves
/// grow harder. The careless bot gets the moves that it needs for its aim.
int SuggestMoves(int stageNumber, const Plays& seeker, const Plays& careless);

/// No win can miss the first star. The other two go by the goal-seeker's winning scores, and are easy in the stages
/// that come before the lesson about special blocks.
std::vector<int> SuggestStarScores(int stageNumber, int leastWinningScore, const std::vector<int>& winningScores);

/// The text of a stage table with these balances, by stage index, and all else as it was.
Result<std::string> WithBalances(std::string_view table, const std::map<int, Balance>& balances);

} // namespace simulator
