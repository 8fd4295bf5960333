#pragma once

#include "simulator/Balance.h"

namespace simulator {

/// How the bots did on one stage.
struct StageReport {
    int stage = 0;
    Balance inForce;            ///< What the plays are judged by.
    Balance suggested;          ///< Its star scores fit the moves in force.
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

/// A line for each stage that is too hard for the careless bot, and for each that a bot won without a star.
std::string MissedAims(std::span<const StageReport> reports);

} // namespace simulator
