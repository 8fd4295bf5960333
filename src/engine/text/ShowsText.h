#pragma once

#include "engine/core/Math.h"

#include <cstdint>
#include <string_view>

namespace engine {

/// A component that puts words on the screen. Scripts find things by these words.
class ShowsText {
public:
    /// The words without markup; empty while they are fully transparent.
    virtual std::string_view ShownText() const = 0;
    /// The rectangle around the words, in its object's space.
    virtual Rect ShownBounds() const = 0;
    /// The greater is drawn over the smaller.
    virtual uint64_t ShownSortKey() const = 0;

protected:
    ~ShowsText() = default;
};

} // namespace engine
