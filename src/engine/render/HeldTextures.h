#pragma once

#include "engine/render/Texture.h"

namespace engine {

/// All from files that somebody holds.
std::vector<Asset<Texture>> HeldTextures();

} // namespace engine
