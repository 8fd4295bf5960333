/*
 * A colour as four plain floats, with arithmetic that works channel by channel, alpha included,
 * and that can run at compile time. Nothing is clamped, so sums and differences may leave the
 * usual range.
 */
#pragma once

#include <cstdint>

namespace engine {

/// Channels from 0 to 1, not premultiplied. Written "#rrggbb" or "#rrggbbaa" in content.
struct Color {
    float r = 1;
    float g = 1;
    float b = 1;
    float a = 1;

    /// `Color::Rgb(0x4b3450)`
    static constexpr Color Rgb(uint32_t rgb, float alpha = 1) {
        // For 0x4b3450 a shift of 16 leaves 0x4b, which is 75 / 255, about 0.29. Bits above the
        // lowest 24 are ignored.
        const auto channel = [rgb](int shift) { return static_cast<float>((rgb >> shift) & 0xff) / 255; };
        return {channel(16), channel(8), channel(0), alpha};
    }

    constexpr bool operator==(const Color&) const = default;
    constexpr Color operator+(Color o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(Color o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float factor) const { return {r * factor, g * factor, b * factor, a * factor}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

constexpr Color kWhite{1, 1, 1, 1};
constexpr Color kTransparent{0, 0, 0, 0};

} // namespace engine
