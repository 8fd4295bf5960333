#pragma once

#include "game/puzzle/board/level/LevelDrawing.h"

#include <stdexcept>

namespace game {

/// A level from a few lines of text (see LevelDrawing.h). A mistake in them ends the test.
inline Level DrawnLevel(std::string_view drawing) {
    Result<Level> level = ReadLevelDrawing(drawing);
    if (!level) throw std::invalid_argument(level.Reason());
    return std::move(*level);
}

} // namespace game
