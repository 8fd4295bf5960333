/*
 * Turns a text of timed keys into values that can be asked for at any time. `Parse` splits and
 * checks the keys, then `ReadNumbers` finds the width they share and, if there is no curve, builds
 * one smooth line for each number. `NumbersAt` either blends two neighbouring keys by the curve or
 * reads those lines; mere text is served by `KeyAt`.
 */
#include "engine/motion/Track.h"

#include "engine/core/ValueTypes.h"

namespace engine {
namespace {

/// Answers how many there are: 0 for a text that is neither numbers nor a colour.
size_t ReadInto(Track::Numbers& numbers, std::string_view text) {
    if (const Result<Color> color = detail::ReadColor(text)) {
        numbers = {color->r, color->g, color->b, color->a};
        return numbers.size();
    }
    const size_t count = Split(text, ',').size();
    if (count == 0 || count > numbers.size()) return 0;
    // For a lone number all four places are handed over to be filled, so that "1" can stand beside
    // "1.05,0.92".
    return detail::ReadFloats(std::span(numbers).first(count == 1 ? numbers.size() : count), text) ? count : 0;
}

} // namespace

Result<Track> Track::Parse(std::string_view keys, std::optional<Curve> curve) {
    Track track;
    track.mCurve = std::move(curve);
    for (const std::string_view word : Split(keys, ' ')) {
        if (word.empty()) continue;
        const size_t colon = word.find(':');
        const std::optional<float> time = ParseNumber<float>(word.substr(0, colon));
        if (!time || colon == std::string_view::npos) return Fail("\"{}\" is no key: write time:value.", word);
        // Equal times are refused too, since `NumbersAt` divides by the time between two keys.
        if (!track.mKeys.empty() && *time <= track.mKeys.back().time)
            return Fail("the key \"{}\" comes too early.", word);
        track.mKeys.push_back({*time, std::string(word.substr(colon + 1))});
    }
    if (track.mKeys.empty()) return Fail("a track needs keys.");
    track.ReadNumbers();
    return track;
}

void Track::ReadNumbers() {
    mWidth = 1;
    for (Key& key : mKeys) {
        const size_t count = ReadInto(key.numbers, key.text);
        // Lone numbers fit any width, but other counts must agree: 1, 2, 1 gives 2, while 2, 3
        // gives 0. Once 0, it stays 0.
        if (count != 1 && count != mWidth) mWidth = mWidth == 1 ? count : 0;
    }
    for (size_t i = 0; !mCurve && i < mWidth; ++i) {
        std::vector<Curve::Key> line;
        for (const Key& key : mKeys) line.push_back({key.time, key.numbers[i]});
        mLines.emplace_back(std::move(line));
    }
}

const Track::Key& Track::KeyAt(float time) const {
    // The search leaves out the first key, so there is one to step back to even for a time before
    // it. With keys at 0, 0.2 and 0.5, time 0.2 finds 0.5 and steps back to 0.2.
    return *std::prev(std::ranges::upper_bound(mKeys.begin() + 1, mKeys.end(), time, {}, &Key::time));
}

Track::Numbers Track::NumbersAt(float time) const {
    Numbers numbers = mKeys.front().numbers;
    if (mCurve && mKeys.size() > 1) {
        // Also beyond the last key, since a curve that goes there and back doesn't end on it.
        const Key* last = std::min(&KeyAt(time), &mKeys.back() - 1);
        const Key* next = last + 1;
        const float share = mCurve->At((time - last->time) / (next->time - last->time));
        for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = std::lerp(last->numbers[i], next->numbers[i], share);
    }
    for (size_t i = 0; i < mLines.size(); ++i) numbers[i] = mLines[i].At(time);
    if (mWidth == 1) numbers.fill(numbers[0]);
    return numbers;
}

} // namespace engine
