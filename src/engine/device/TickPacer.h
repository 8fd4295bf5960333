#pragma once

#include <algorithm>
#include <cmath>

namespace engine {

/// Says how many ticks each picture runs: 4 at most, so that the game keeps its pace down to 15 pictures a second.
/// Time beyond that is dropped.
class TickPacer {
public:
    /// `elapsed`: true time since the last picture, counted in ticks.
    int TicksDue(double elapsed) {
        // A 60 Hz display is never quite on time; taken at its word it would get 0 ticks, then 2, and stutter.
        constexpr double kJitter = 0.15;
        if (const double whole = std::round(elapsed); whole >= 1 && std::abs(elapsed - whole) < kJitter)
            elapsed = whole;

        mOwed += elapsed;
        const double due = std::floor(mOwed);
        mOwed -= due;
        return static_cast<int>(std::min(due, 4.0));
    }

private:
    double mOwed = 0.5;
};

} // namespace engine
