/*
 * Adds each finished play to its stage's sums; a lost one counts in the general spreads but not in
 * those of the wins.
 */
#include "simulator/tasks/PuzzleSimulateAnalytics.h"

namespace simulator {

void PuzzleSimulateAnalytics::OnGameResult(const Play& play) {
    plays.push_back(play);
    turns.Add(play.moves);
    regens.Add(play.recolorings);
    seconds.Add(SecondsOf(play));
    if (!play.isWon) {
        ++mTotalFailedCount;
        mTotalFailedScore += play.score;
        return;
    }
    ++mTotalSuccCount;
    mTotalSuccBaseScore += play.score;
    mTotalSuccBonusScore += play.bonusScore;
    successTurns.Add(play.moves);
    successScores.Add(play.score + play.bonusScore);
}

int PuzzleSimulateAnalytics::GetSuccPercent() const {
    // Multiplied before the whole-number division, which would otherwise give 0 for all but a full
    // score: 2 wins in 3 plays make 200 / 3 = 66.
    return static_cast<int>(PerPlay(100 * mTotalSuccCount));
}

float PuzzleSimulateAnalytics::SecondsOf(const Play& play) {
    return static_cast<float>(play.ticks) / (kTicksPerSecond * kHaste);
}

} // namespace simulator
