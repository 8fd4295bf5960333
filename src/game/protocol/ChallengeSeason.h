#pragma once

#include <algorithm>
#include <cstdint>

namespace game {

// The weeks of the challenge. Game and server count them alike, and name a season by the end of its week.

inline constexpr int64_t kWeekTime = 604'800;
inline constexpr int64_t kStartChallengeModeTime = 1'604'502'000; ///< Week 1 began on 4 November 2020, at 15:00 UTC.

/// Then its stages begin anew.
inline constexpr int kWeeksOfSchedule = 50;

/// From 1.
constexpr int64_t ChallengeWeekAt(int64_t unixSeconds) {
    return std::max<int64_t>(unixSeconds - kStartChallengeModeTime, 0) / kWeekTime + 1;
}

constexpr int64_t ChallengeSeasonAt(int64_t unixSeconds) {
    return kStartChallengeModeTime + ChallengeWeekAt(unixSeconds) * kWeekTime;
}

} // namespace game
