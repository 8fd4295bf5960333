#include "engine/core/Clock.h"

#include <algorithm>
#include <cmath>
#include <ctime>

namespace engine {
namespace {

double SecondsOf(clockid_t clock) {
    timespec now{};
    clock_gettime(clock, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

} // namespace

void Clock::Advance() {
    ++mFrame;
    mRealSeconds = static_cast<double>(mFrame) / kTicksPerSecond;
    mGameSeconds += static_cast<double>(mTimeScale) / kTicksPerSecond;
    mGameDelta = mTimeScale * kTickSeconds;

    mStepsOwed += mTimeScale;
    mFixedSteps = static_cast<int>(mStepsOwed);
    mStepsOwed -= static_cast<float>(mFixedSteps);
}

void Clock::SetTimeScale(float scale) {
    mTimeScale = std::max(0.0f, scale);
}

int64_t Clock::UtcMilliseconds() const {
    if (mPretendedStart) return *mPretendedStart + std::llround(mRealSeconds * 1000) + mSleptSeconds * 1000;
    return static_cast<int64_t>(SecondsOf(CLOCK_REALTIME) * 1000) + mSleptSeconds * 1000;
}

double Clock::Uptime() const {
    return (mPretendedStart ? mRealSeconds : SecondsOf(CLOCK_BOOTTIME)) + static_cast<double>(mSleptSeconds);
}

void Clock::PretendUtc(int64_t milliseconds) {
    mPretendedStart = milliseconds - std::llround(mRealSeconds * 1000) - mSleptSeconds * 1000;
}

} // namespace engine
