#pragma once

#include <string>
#include <vector>

namespace engine {

class SceneObject;

/// What a player would stumble over in a window as it stands now, a line for each: a text that is empty, cut off,
/// smaller than 24 units, short of a letter or on another text; a target that can't be hit over 88 units, or lies
/// outside the safe area; touches that reach what lies behind at the sides of a wide screen only.
std::vector<std::string> FlawsOf(const SceneObject& window);

} // namespace engine
