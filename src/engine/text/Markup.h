#pragma once

#include "engine/core/Color.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct ColorChange {
    size_t offset = 0;          ///< In the text without markup.
    std::optional<Color> color; ///< None is the text's own.
};

/// Takes "[rrggbb]" and "[-]" out of a text, and lists what they did. They nest; other brackets stay as they are.
std::string StripMarkup(std::string_view text, std::vector<ColorChange>& changes);

} // namespace engine
