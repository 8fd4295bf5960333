#pragma once

#include "engine/render/Image.h"

namespace content {

/// What becomes of a picture's colours. Its transparency always stays.
enum class Colours {
    Close, ///< Takes a third of a PNG's bytes, and on a phone nobody sees the difference.
    Exact, ///< Takes half of them. Only edges lose a little: plain areas and gradients may be tinted and stretched.
};

std::string ToWebp(engine::Image image, Colours colours);

} // namespace content
