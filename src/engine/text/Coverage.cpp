#include "engine/text/Coverage.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr int kFull = 255;

/// For each pixel of a square: how far it lies inside a circle around the middle one, `kFull` to a pixel.
std::vector<int16_t> Disc(float radius, int reach) {
    std::vector<int16_t> depths;
    for (int y = -reach; y <= reach; ++y) {
        for (int x = -reach; x <= reach; ++x) {
            const float depth = radius - std::sqrt(static_cast<float>(x * x + y * y));
            depths.push_back(static_cast<int16_t>(std::clamp(depth, -1.0f, 1.0f) * kFull));
        }
    }
    return depths;
}

bool IsDeepInside(const Coverage& shape, int x, int y) {
    return std::min({shape.At(x - 1, y), shape.At(x + 1, y), shape.At(x, y - 1), shape.At(x, y + 1)}) == kFull;
}

} // namespace

// Stamps a disc on each pixel of the rim. Stroking the curves instead leaves holes where they bend tighter than it.
Coverage Coverage::Grown(float radius) const {
    if (values.empty()) return {};
    const int reach = static_cast<int>(std::ceil(radius));
    const int side = 2 * reach + 1;
    const std::vector<int16_t> disc = Disc(radius, reach);

    Coverage grown{width + 2 * reach, height + 2 * reach, left - reach, top + reach};
    std::vector<int16_t> depths(static_cast<size_t>(grown.width) * grown.height);
    const auto stamp = [&](int x, int y, int16_t covered) {
        for (int row = 0; row < side; ++row) {
            const int16_t* from = &disc[row * side];
            int16_t* to = &depths[(y + row) * grown.width + x];
            for (int i = 0; i < side; ++i) to[i] = std::max(to[i], static_cast<int16_t>(from[i] + covered));
        }
    };
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (At(x, y) == 0) continue;
            if (IsDeepInside(*this, x, y)) depths[(y + reach) * grown.width + x + reach] = kFull;
            else stamp(x, y, At(x, y));
        }
    }
    grown.values.resize(depths.size());
    std::ranges::transform(depths, grown.values.begin(), [](int depth) { return std::min(depth, kFull); });
    return grown;
}

} // namespace engine
