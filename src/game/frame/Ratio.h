#pragma once

#include <algorithm>
#include <cstdint>

namespace game {

/// How much of `whole` is there, from 0 to 1; 0 of nothing.
inline float Ratio(int64_t part, int64_t whole) {
    if (whole <= 0) return 0;
    return std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.0f, 1.0f);
}

/// The same in whole percent, rounded down.
inline int Percent(int64_t part, int64_t whole) {
    if (whole <= 0) return 0;
    return static_cast<int>(std::clamp<int64_t>(part * 100 / whole, 0, 100));
}

} // namespace game
