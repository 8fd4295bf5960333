#pragma once

#include <string>
#include <vector>

namespace engine {

class SceneObject;

/// What a player would stumble over in a window as it stands now, a line for each: a text that is empty, cut off,
/// smaller than 24 units or short of a letter; a target that can't be hit over 88 units, or lies outside the safe area.
std::vector<std::string> FlawsOf(const SceneObject& window);

} // namespace engine
