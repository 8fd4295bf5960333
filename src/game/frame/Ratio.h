#pragma once

#include <algorithm>
#include <cstdint>

namespace game {

/// How much of `whole` is there, from 0 to 1; 0 of nothing.
inline float Ratio(int64_t part, int64_t whole) {
    if (whole <= 0) return 0;
    return std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.0f, 1.0f);
}

} // namespace game
