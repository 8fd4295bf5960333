#pragma once

#include <string>

namespace play {

class Playthrough;

/// Plays a script with all steps: the general ones of tools/script, and those that know this game.
/// True when nothing was reported.
[[nodiscard]] bool PlaySteps(Playthrough& playthrough, std::string_view fileName, std::string_view script);

/// One line for each kind of step.
std::string StepsHelp();

} // namespace play
