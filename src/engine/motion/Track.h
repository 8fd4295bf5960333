#pragma once

#include "engine/core/Xml.h"
#include "engine/motion/Curve.h"

#include <array>

namespace engine {

/// What a track changes.
struct TrackTarget {
    std::string object; ///< Name or path below the animator's object; empty for that itself.
    std::string field;

    bool operator==(const TrackTarget&) const = default;
};

/// The values of one field over the time of a clip.
class Track {
public:
    using Numbers = std::array<float, 4>;

    struct Key {
        float time = 0;
        std::string text;
        Numbers numbers{};
    };

    /// Keys as "0:1 0.2:1.05,0.92" or "0:eyes_open 0.1:eyes_shut". Between numbers and colours it goes by `curve`,
    /// or without one on a smooth line.
    static Result<Track> Parse(std::string_view keys, std::optional<Curve> curve);

    const std::vector<Key>& Keys() const { return mKeys; }
    /// How many numbers its keys hold: 0 for mere text, 1 where one stands for all.
    size_t Width() const { return mWidth; }
    bool HasCurve() const { return mCurve.has_value(); }
    /// The last that has been reached, or else the first.
    const Key& KeyAt(float time) const;
    Numbers NumbersAt(float time) const;

    XmlPlace place;
    size_t target = 0; ///< In its controller's list.

private:
    void ReadNumbers();

    std::vector<Key> mKeys;
    size_t mWidth = 0;
    std::optional<Curve> mCurve;
    std::vector<Curve> mLines; ///< Without a curve: one for each number.
};

} // namespace engine
