/*
 * Keeps one table of layer names for the whole program and translates between names and layers or
 * masks. Define must have named a layer before content that mentions it is parsed.
 */
#include "engine/scene/Layer.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <algorithm>
#include <array>

namespace engine {
namespace {

constinit std::array<std::string_view, Layer::kCount> gNames = [] {
    std::array<std::string_view, Layer::kCount> names;
    names[kDefaultLayer.Number()] = "Default";
    names[kUILayer.Number()] = "UI";
    return names;
}();

} // namespace

Layer Layer::Define(int number, std::string_view name) {
    // Defining the same number twice is fine if the name is the same.
    ASSERT(number >= 0 && number < kCount && (gNames[number].empty() || gNames[number] == name));
    gNames[number] = name;
    return Layer(number);
}

Result<Layer> Layer::Parse(std::string_view name) {
    const auto* found = std::ranges::find(gNames, name);
    // Numbers without a name hold an empty text, so an empty name would match the first of them.
    if (!name.empty() && found != gNames.end()) return Layer(static_cast<int>(found - gNames.begin()));
    return Fail("\"{}\" is no layer.{}", name, DidYouMean(name, {gNames.begin(), gNames.end()}));
}

std::string Layer::ToString() const {
    return std::string(gNames[mNumber]);
}

// With Water as 8, "UI,Water" gives 0x20 | 0x100 = 0x120. One unknown name fails the whole mask.
Result<LayerMask> LayerMask::Parse(std::string_view names) {
    if (names == "All") return All();
    LayerMask mask;
    for (const std::string_view name : Split(names, ',')) {
        const Result<Layer> layer = Layer::Parse(Trim(name));
        if (!layer) return layer.Why();
        mask = mask.With(*layer);
    }
    return mask;
}

std::string LayerMask::ToString() const {
    if (*this == All()) return "All";
    std::string names;
    for (int number = 0; number < Layer::kCount; ++number) {
        // Layers without a name are left out.
        if (!Has(Layer(number)) || gNames[number].empty()) continue;
        names += (names.empty() ? "" : ",") + Layer(number).ToString();
    }
    return names;
}

} // namespace engine
