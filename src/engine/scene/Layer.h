#pragma once

#include "engine/core/Result.h"

#include <cstdint>
#include <string_view>

namespace engine {

/// One of 32 groups of objects. Cameras, touches and physics queries choose by layer what they see.
class Layer {
public:
    static constexpr int kCount = 32;
    static constexpr std::string_view kTypeName = "layer";

    constexpr Layer() = default;
    constexpr explicit Layer(int number) : mNumber(static_cast<uint8_t>(number)) {}

    /// Gives a number the name by which content knows it: `const Layer kWater = Layer::Define(8, "Water");`
    /// The name must last as long as the program.
    static Layer Define(int number, std::string_view name);
    static Result<Layer> Parse(std::string_view name);

    constexpr int Number() const { return mNumber; }
    std::string ToString() const;
    constexpr bool operator==(const Layer&) const = default;

private:
    uint8_t mNumber = 0;
};

constexpr Layer kDefaultLayer{0};
constexpr Layer kUILayer{5};

/// A set of layers. Written "UI,Water" or "All" in content.
class LayerMask {
public:
    static constexpr std::string_view kTypeName = "layers";

    constexpr LayerMask() = default;
    constexpr LayerMask(Layer layer) : mBits(1u << layer.Number()) {}
    static constexpr LayerMask All() { return LayerMask(~0u); }
    static Result<LayerMask> Parse(std::string_view names);

    constexpr bool Has(Layer layer) const { return (mBits & LayerMask(layer).mBits) != 0; }
    constexpr LayerMask With(LayerMask other) const { return LayerMask(mBits | other.mBits); }
    constexpr LayerMask Without(LayerMask other) const { return LayerMask(mBits & ~other.mBits); }
    std::string ToString() const;
    constexpr bool operator==(const LayerMask&) const = default;

private:
    constexpr explicit LayerMask(uint32_t bits) : mBits(bits) {}

    uint32_t mBits = 0;
};

} // namespace engine
