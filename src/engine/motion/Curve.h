#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Result.h"

#include <memory>
#include <vector>

namespace engine {

/// Ways from 0 to 1. "In" starts slowly, "Out" ends slowly; "Back" swings a tenth past that end.
NAMED_ENUM(Ease, Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, QuartIn, QuartOut, QuartInOut, BackIn,
           BackOut, BackInOut);

/// A number that changes over time: an ease, or a smooth line through keys. Cheap to copy. Content writes
///     "QuadOut"            an ease, or a name given by `Define`
///     "0:1 0.3:1.12 1:0"   keys as time:value; the line never overshoots them, and is flat at both ends
///     "0:0:3 1:1:0"        time:value:slope, or time:value:slopeIn:slopeOut for a corner
class Curve {
public:
    static constexpr std::string_view kTypeName = "curve";

    struct Key {
        float time = 0;
        float value = 0;
        std::optional<float> slopeIn; ///< Value per time. None: whatever is smooth.
        std::optional<float> slopeOut;
    };

    Curve(Ease ease = Ease::Linear) : mEase(ease) {}
    /// At least one key, in rising order of time.
    explicit Curve(std::vector<Key> keys);
    static Curve Constant(float value) { return Curve(std::vector{Key{.value = value}}); }

    /// Gives a curve the name by which content knows it: `const Curve kHop = Curve::Define("Hop", "0:0 0.4:1 1:0");`
    static Curve Define(std::string_view name, std::string_view text);
    /// A single number is a constant.
    static Result<Curve> Parse(std::string_view text);
    std::string ToString() const;

    /// Beyond its ends (0 and 1 for an ease) a curve stays at their values.
    float At(float time) const;

private:
    Ease mEase = Ease::Linear;
    std::shared_ptr<const std::vector<Key>> mKeys; ///< With all slopes filled in.
};

} // namespace engine
