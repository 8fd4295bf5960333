#pragma once

#include "engine/core/Files.h"
#include "engine/core/Math.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// A line, taken apart.
struct ScriptLine {
    std::string verb;
    /// A letter for each argument: n for a number, t for a text, @ for an object's name.
    std::string shape;
    std::vector<float> numbers;
    std::string text;
    /// The arguments without quotes, as they were written.
    std::vector<std::string> words;

    /// The screen point that two of the numbers name.
    Vec2 Point(size_t first = 0) const;
};

struct ScriptStep {
    std::string_view verb;
    /// As a line's; or a w for each word, for a step that reads its words itself.
    std::string_view shape;
    std::string_view example;
    std::string_view meaning;
    std::function<Result<>(const ScriptLine&)> play;
    /// It starts the program again, and is the only kind of step that is played once that has quit.
    bool startsAgain = false;
};

/// Plays the running engine as a person would, one line after the other; `ScriptHelp` lists the steps.
/// A line that can't be read is reported and left out. A step that fails is reported and ends the play.
/// True when nothing was reported.
[[nodiscard]] bool PlayScript(std::string_view fileName, std::string_view script,
                              std::span<const ScriptStep> moreSteps = {});

/// One line for each kind of step.
std::string ScriptHelp(std::span<const ScriptStep> moreSteps = {});

// Scripts count UI units from the picture's top left corner.
Vec2 ScriptToScreen(Vec2 point);
Vec2 ScreenToScript(Vec2 point);

} // namespace engine
