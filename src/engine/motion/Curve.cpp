/*
 * Turns a time into a value, either by a built-in easing or through keys joined by cubic pieces,
 * and converts curves from and to text. Parse tries a plain number, then a name, then a list of
 * keys; Define puts its result into a shared table, where later calls of Parse find it. The
 * constructor works out all slopes beforehand, so At only reads.
 */
#include "engine/motion/Curve.h"

#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <map>

namespace engine {
namespace {

// A local static is made on first use, so Define also works while the globals of other files are
// still being set up.
auto& NamedCurves() {
    static std::map<std::string, Curve, std::less<>> curves;
    return curves;
}

float Sine(float t) {
    return 1 - std::cos(t * kPi / 2);
}

float Quad(float t) {
    return t * t;
}

float Quart(float t) {
    return Quad(Quad(t));
}

// Dips to about -0.1 near t = 0.42 before it climbs to 1.
float Back(float t) {
    constexpr float kTenthPast = 1.70158f;
    return t * t * ((kTenthPast + 1) * t - kTenthPast);
}

// Turns the curve around, so that it ends as it began: Quad at 0.25 gives 1 - 0.75 * 0.75 =
// 0.4375.
float Out(float (*in)(float), float t) {
    return 1 - in(1 - t);
}

float InOut(float (*in)(float), float t) {
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

float Eased(Ease ease, float t) {
    if (t <= 0 || t >= 1) return Clamp01(t);
    switch (ease) {
    case Ease::Linear: break;
    case Ease::SineIn: return Sine(t);
    case Ease::SineOut: return Out(Sine, t);
    case Ease::SineInOut: return InOut(Sine, t);
    case Ease::QuadIn: return Quad(t);
    case Ease::QuadOut: return Out(Quad, t);
    case Ease::QuadInOut: return InOut(Quad, t);
    case Ease::QuartIn: return Quart(t);
    case Ease::QuartOut: return Out(Quart, t);
    case Ease::QuartInOut: return InOut(Quart, t);
    case Ease::BackIn: return Back(t);
    case Ease::BackOut: return Out(Back, t);
    case Ease::BackInOut: return InOut(Back, t);
    }
    return t;
}

/// The harmonic mean of the slopes on both sides, with which the line can't overshoot; flat at a peak or an end.
float SmoothSlope(const std::vector<Curve::Key>& keys, size_t index) {
    if (index == 0 || index + 1 == keys.size()) return 0;
    const auto slopeAfter = [&](size_t i) {
        return (keys[i + 1].value - keys[i].value) / (keys[i + 1].time - keys[i].time);
    };
    const float before = slopeAfter(index - 1);
    const float after = slopeAfter(index);
    // Slopes of 1 and 3 give 1.5. The test also keeps the divisor from being 0.
    return before * after > 0 ? 2 * before * after / (before + after) : 0;
}

Result<Curve::Key> ParseKey(std::string_view text) {
    std::vector<std::optional<float>> numbers;
    for (const std::string_view piece : Split(text, ':')) numbers.push_back(ParseNumber<float>(piece));
    if (numbers.size() < 2 || numbers.size() > 4 || std::ranges::count(numbers, std::optional<float>()) > 0) {
        return Fail("\"{}\" is no key: write time:value or time:value:slope.", text);
    }
    if (numbers.size() == 2) return Curve::Key{*numbers[0], *numbers[1]};
    // With three numbers back() is the third, so both sides share one slope; with four, each side
    // has its own.
    return Curve::Key{*numbers[0], *numbers[1], numbers[2], numbers.back()};
}

Result<Curve> FindNamed(std::string_view name) {
    // Built-in names win over defined ones.
    if (const std::optional<Ease> ease = ParseEnum<Ease>(name)) return Curve(*ease);
    if (const auto found = NamedCurves().find(name); found != NamedCurves().end()) return found->second;
    std::vector<std::string_view> known = EnumOf<Ease>().Names();
    for (const auto& [other, curve] : NamedCurves()) known.push_back(other);
    return Fail("\"{}\" is no curve.{}", name, DidYouMean(name, known));
}

} // namespace

Curve::Curve(std::vector<Key> keys) {
    ASSERT(!keys.empty() && std::ranges::is_sorted(keys, {}, &Key::time));
    for (size_t i = 0; i < keys.size(); ++i) {
        keys[i].slopeIn = keys[i].slopeIn.value_or(SmoothSlope(keys, i));
        keys[i].slopeOut = keys[i].slopeOut.value_or(*keys[i].slopeIn);
    }
    mKeys = std::make_shared<const std::vector<Key>>(std::move(keys));
}

Curve Curve::Define(std::string_view name, std::string_view text) {
    const Curve curve = *Parse(text);
    const bool nameIsFree = NamedCurves().emplace(name, curve).second;
    if (!nameIsFree) LogError("Two curves bear the name \"{}\".", name);
    ASSERT(nameIsFree);
    return curve;
}

Result<Curve> Curve::Parse(std::string_view text) {
    if (const std::optional<float> value = ParseNumber<float>(text)) return Constant(*value);
    if (text.find(':') == std::string_view::npos) return FindNamed(Trim(text));

    std::vector<Key> keys;
    for (const std::string_view word : Split(text, ' ')) {
        if (Trim(word).empty()) continue;
        const Result<Key> key = ParseKey(word);
        if (!key) return key.Why();
        // Times must rise strictly, since both At and SmoothSlope divide by the gap between two
        // keys.
        if (!keys.empty() && key->time <= keys.back().time) return Fail("the key \"{}\" comes too early.", word);
        keys.push_back(*key);
    }
    return Curve(std::move(keys));
}

std::string Curve::ToString() const {
    if (!mKeys) return std::string(EnumName(mEase));
    std::string text;
    for (const Key& key : *mKeys) {
        // All four numbers are written, so that Parse takes the slopes as they are instead of
        // working them out.
        text += fmt::format("{}{}:{}:{}:{}", text.empty() ? "" : " ", key.time, key.value, *key.slopeIn, *key.slopeOut);
    }
    return text;
}

float Curve::At(float time) const {
    if (!mKeys) return Eased(mEase, time);
    // Finds the first key after the time, so at a key's own time that key is the last one and t is
    // 0.
    const auto next = std::ranges::upper_bound(*mKeys, time, {}, &Key::time);
    if (next == mKeys->begin()) return next->value;
    const Key& last = *std::prev(next);
    if (next == mKeys->end()) return last.value;

    // A cubic Hermite piece.
    const float span = next->time - last.time;
    const float t = (time - last.time) / span;
    // Slopes are per unit of time, hence the factor span below. From 0:0 to 2:1 with slopes 1 and
    // 0, time 1 gives t = 0.5, a bend of 0.5 and 0.5 + 2 * 0.25 * 0.5 = 0.75.
    const float bend = *last.slopeOut * (1 - t) - *next->slopeIn * t;
    return Lerp(last.value, next->value, t * t * (3 - 2 * t)) + span * t * (1 - t) * bend;
}

} // namespace engine
