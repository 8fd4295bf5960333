#pragma once

#include "engine/core/Math.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {

struct ShownWords {
    std::string text;
    Vec2 middle; ///< A screen point.
};

/// Every text whose middle is on the screen and not clipped away, topmost first.
std::vector<ShownWords> AllShownWords();

/// The middle of the topmost text that is just these words, or else of the topmost that holds them. A typed
/// apostrophe finds a curled one.
std::optional<Vec2> FindWords(std::string_view words);

} // namespace engine
