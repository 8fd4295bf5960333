#pragma once

#include "engine/render/Image.h"
#include "game/frame/Game.h"

namespace game::TexturesUtils {

/// `src` with `dest` blended over it by its alpha. `startX` and `startY` place dest's lower left corner, in pixels
/// from src's; what hangs over is cut off.
Image MergeTextures(Image src, const Image& dest, int startX, int startY);

} // namespace game::TexturesUtils
