/*
 * Counts ticks and derives game time, real time and the number of fixed steps from them; the date
 * and uptime come from the device until `PretendUtc` ties them to the ticks.
 */
#include "engine/core/Clock.h"

#include "engine/core/Uptime.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace engine {

void Clock::Advance() {
    ++mFrame;
    // Computed from the frame number, so rounding errors don't add up.
    mRealSeconds = static_cast<double>(mFrame) / kTicksPerSecond;
    mGameSeconds += static_cast<double>(mTimeScale) / kTicksPerSecond;
    mGameDelta = mTimeScale * kTickSeconds;

    mStepsOwed += mTimeScale;
    // The fraction is carried over: at time scale 0.5 the ticks hold 0, 1, 0, 1 steps.
    mFixedSteps = static_cast<int>(mStepsOwed);
    mStepsOwed -= static_cast<float>(mFixedSteps);
}

void Clock::SetTimeScale(float scale) {
    mTimeScale = std::max(0.0f, scale);
}

int64_t Clock::UtcMilliseconds() const {
    using namespace std::chrono;
    const int64_t awake = mPretendedStart ? *mPretendedStart + std::llround(mRealSeconds * 1000)
                                          : duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
    return awake + mSleptSeconds * 1000;
}

double Clock::Uptime() const {
    return (mPretendedStart ? mRealSeconds : SecondsOfDevice()) + static_cast<double>(mSleptSeconds);
}

void Clock::PretendUtc(int64_t milliseconds) {
    // Takes off what `UtcMilliseconds` adds, so the date is exactly this now.
    mPretendedStart = milliseconds - std::llround(mRealSeconds * 1000) - mSleptSeconds * 1000;
}

} // namespace engine
