#pragma once

#include "simulator/Play.h"

namespace simulator {

/// The tool scene runs so many ticks in the place of each.
constexpr int kHaste = 20;

/// A sum and its extremes. The minimum never shows more than it began with.
template <class T> struct Spread {
    T min{};
    T max{};
    T total{};

    void Add(T value) {
        min = std::min(min, value);
        max = std::max(max, value);
        total += value;
    }
};

/// The plays of one stage, and what they add up to.
struct PuzzleSimulateAnalytics {
    int stage = 0;
    int allocationTurns = 0;
    std::vector<Play> plays;

    int64_t mTotalSuccCount = 0;
    int64_t mTotalFailedCount = 0;
    int64_t mTotalSuccBaseScore = 0;
    int64_t mTotalSuccBonusScore = 0;
    int64_t mTotalFailedScore = 0;
    Spread<int64_t> turns{.min = 1000};
    Spread<int64_t> successTurns{.min = 1000};
    Spread<int64_t> successScores{.min = 99999};
    Spread<int64_t> regens{.min = 10};
    Spread<float> seconds{.min = 60};

    void OnGameResult(const Play& play);

    int GetSuccPercent() const;
    // Rounded down; 0 without such a play.
    int64_t PerPlay(int64_t sum) const { return plays.empty() ? 0 : sum / std::ssize(plays); }
    int64_t PerSuccess(int64_t sum) const { return mTotalSuccCount < 1 ? 0 : sum / mTotalSuccCount; }
    int64_t GetFailedAvgScore() const { return mTotalFailedCount < 1 ? 0 : mTotalFailedScore / mTotalFailedCount; }

    /// How long it takes in the tool scene, wherever it was played: so the same seed gives the same file.
    static float SecondsOf(const Play& play);
};

} // namespace simulator
