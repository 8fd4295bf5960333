#pragma once

#include "engine/core/Service.h"

#include <cstdint>
#include <optional>

namespace engine {

constexpr int kTicksPerSecond = 60;
constexpr float kTickSeconds = 1.0f / kTicksPerSecond;

/// Game time follows the time scale and may stand still. Real time advances by one tick each tick, whatever happens.
enum class Time { Game, Real };

/// A moment that something waits for. Tweens, timers and routines all use it, so equal waits end in the same tick.
struct Deadline {
    Time time = Time::Game;
    double seconds = 0;
    int64_t earliestFrame = 0;
};

class Clock : public Service<Clock> {
public:
    /// Begins the next tick.
    void Advance();

    int64_t Frame() const { return mFrame; }
    /// Seconds since the start.
    double Now(Time time) const { return time == Time::Game ? mGameSeconds : mRealSeconds; }
    /// Seconds that this tick lasts.
    float Delta(Time time) const { return time == Time::Game ? mGameDelta : kTickSeconds; }

    float TimeScale() const { return mTimeScale; }
    /// From the next tick on. At 0 updates go on; only game time, and physics with it, stands still.
    void SetTimeScale(float scale);
    /// How many fixed steps of `kTickSeconds` game time this tick holds: one at time scale 1.
    int FixedSteps() const { return mFixedSteps; }

    /// Never in this tick: 0 seconds is the next one.
    Deadline After(float seconds, Time time) const { return {time, Now(time) + seconds - kSlack, mFrame + 1}; }
    bool Reached(const Deadline& deadline) const {
        return mFrame >= deadline.earliestFrame && Now(deadline.time) >= deadline.seconds;
    }

    /// Unix time by the device's clock, which its owner can set.
    int64_t UtcMilliseconds() const;
    int64_t UtcSeconds() const { return UtcMilliseconds() / 1000; }
    /// True seconds from some fixed moment. Nobody can set it, and it goes on while the device sleeps; but in a browser
    /// it may stand still then.
    double Uptime() const;
    /// Leaves the device's clocks: from now on the date is this, and it and `Uptime` advance with the ticks.
    void PretendUtc(int64_t milliseconds);
    /// The date and `Uptime` jump ahead, as while the device sleeps; game time and real time don't.
    void PretendSleep(int64_t seconds) { mSleptSeconds += seconds; }

private:
    /// 0.15f is a little more than nine ticks, and shall not take ten.
    static constexpr double kSlack = 1e-4;

    int64_t mFrame = 0;
    double mGameSeconds = 0;
    double mRealSeconds = 0;
    float mGameDelta = kTickSeconds;
    float mTimeScale = 1;
    float mStepsOwed = 0;
    int mFixedSteps = 0;
    int64_t mSleptSeconds = 0;
    std::optional<int64_t> mPretendedStart; ///< Unix milliseconds at real time 0.
};

} // namespace engine
