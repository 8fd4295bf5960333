#pragma once

// Pictures that are in no package. Each comes behind the busy indicator; the callback gets null if it doesn't.

#include "engine/render/Texture.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

using TextureCallback = std::function<void(std::shared_ptr<Texture>)>;

/// From the image repository, by a plain file name. A copy stays on the device, and serves from then on.
void RequestTextureURL(std::string_view fileName, TextureCallback callback);
/// From a full address. No copy is kept.
void RequestTextureURL2(std::string address, TextureCallback callback);

} // namespace game
