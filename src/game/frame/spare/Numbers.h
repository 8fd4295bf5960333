#pragma once

// Single precision throughout, on purpose: tables were balanced with these very roundings.

#include "engine/core/Math.h"
#include "game/frame/Game.h"

namespace game {

inline int FloorToInt(float value) {
    return static_cast<int>(std::floor(value));
}

/// Rounded down, so 0.53 gives 52.
inline int ToPercentage(float fraction) {
    return FloorToInt(fraction * 100);
}

/// Per mille, rounded down.
inline int ToPercentage2(float fraction) {
    return FloorToInt(fraction * 1000);
}

constexpr float ToFloatPercentage(float fraction) {
    return fraction * 100;
}

constexpr float ToPercentage01(float percent) {
    return percent * 0.01f;
}

namespace Math {

constexpr float SqrMag(float value) {
    return value * value;
}

/// 2.5 gives 3, -2.5 gives -3.
inline int RoundFromZeroToInt(float value) {
    return static_cast<int>(std::lround(value));
}

/// `rate` percent of `amount`, as a whole number; halves go to the even neighbour.
inline float Rate2Percent(float amount, float rate) {
    return std::nearbyint(rate * 0.01f * amount);
}

inline float EaseInCirc(float start, float end, float fraction) {
    return start - (end - start) * (std::sqrt(1 - fraction * fraction) - 1);
}

} // namespace Math
} // namespace game
