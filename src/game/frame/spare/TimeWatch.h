/*
 * Formats seconds as hours, minutes and seconds, and measures game time across pauses as a stored
 * sum plus the run under way.
 */
#pragma once

#include "engine/core/Clock.h"
#include "game/frame/Game.h"

#include <fmt/core.h>

namespace game {

/// "01:02:03"; whole days are dropped.
inline std::string TimeToString(float seconds) {
    const auto whole = static_cast<int64_t>(seconds);
    return fmt::format("{:02}:{:02}:{:02}", whole / 3600 % 24, whole / 60 % 60, whole % 60);
}

/// A stopwatch of game time.
class TimeWatch {
public:
    void StartTimeWatch() {
        mAccumTime = 0;
        mRunningSince = Now();
    }
    void PauseTimeWatch() {
        // Must come before the reset, which forgets when the run began.
        mAccumTime = AccumTime();
        mRunningSince.reset();
    }
    // While running, the old start is kept. Started at 10, paused at 14, played at 20 and read at
    // 23, the watch gives 4 + 3 = 7.
    void PlayTimeWatch() { mRunningSince = mRunningSince.value_or(Now()); }
    float AccumTime() const { return mAccumTime + static_cast<float>(Now() - mRunningSince.value_or(Now())); }

private:
    static double Now() { return Clock::Get().Now(Time::Game); }

    float mAccumTime = 0;
    std::optional<double> mRunningSince;
};

} // namespace game
