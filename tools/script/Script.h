#pragma once

#include "engine/core/Files.h"
#include "engine/core/Math.h"

#include <string>
#include <vector>

namespace engine {

/// Plays the running engine as a person would, one line after the other; `ScriptHelp` lists the steps.
/// A line that can't be read is reported and left out. A step that fails is reported and ends the play.
/// True when nothing was reported.
[[nodiscard]] bool PlayScript(std::string_view fileName, std::string_view script);

/// One line for each kind of step.
std::string ScriptHelp();

// Scripts count UI units from the picture's top left corner.
Vec2 ScriptToScreen(Vec2 point);
Vec2 ScreenToScript(Vec2 point);

} // namespace engine
