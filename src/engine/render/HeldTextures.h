#pragma once

#include "engine/render/Texture.h"

namespace engine {

/// All from files that somebody holds: to see what the pictures take of the memory.
std::vector<Asset<Texture>> HeldTextures();

} // namespace engine
