#pragma once

#include "simulator/Balance.h"

namespace simulator {

/// The moves that the goal-seeker and the careless bot get, so that their plays tell how any limit would do.
constexpr int kFarPastTheLimit = 120;

/// How the bots did on one stage.
struct StageReport {
    int stage = 0;
    Balance inForce;            ///< What the plays are judged by.
    Balance suggested;          ///< Its star scores fit the moves in force. Without moves where no limit would do.
    std::map<Bot, Plays> plays; ///< Empty for a bot that was left out.

    /// As players count, from 1.
    int Number() const { return stage - kFirstNormalStage + 1; }
    float PercentWon(Bot bot) const;
    /// Of all bots.
    std::optional<int> LowestWinningScore() const;
    bool HasHung() const;
};

/// A heading, and a line for each stage.
std::string TableOf(std::span<const StageReport> reports);

/// A line for each stage that a bot wins too seldom or too often for chance, for each that was won without a star, and
/// for each figure that tells of a flaw in its level, with what to try.
std::string MissedAims(std::span<const StageReport> reports);

/// What such figures mean, and what to try.
std::string AdviceOnFigures();

} // namespace simulator
