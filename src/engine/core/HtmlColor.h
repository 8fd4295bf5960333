#pragma once

#include "engine/core/Color.h"

#include <optional>
#include <string_view>

namespace engine {

/// "#rgb", "#rgba", "#rrggbb", "#rrggbbaa", or one of the basic names such as "red", in any letter case.
std::optional<Color> ParseHtmlColor(std::string_view text);

} // namespace engine
