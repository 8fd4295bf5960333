#pragma once

#include "engine/render/Image.h"
#include "engine/render/ImageSize.h"

namespace engine {

// The format of all pictures that the content tool makes for the game. `Image` and `ImageSize` read it by these.

bool IsWebp(std::string_view bytes);
/// From its head. None where that makes no sense.
std::optional<ImageSize> SizeOfWebp(std::string_view webp);
/// Fails in a page, whose browser knows the format, and decodes whatever becomes a texture: `PictureDecoder`.
Result<Image> DecodeWebp(std::string_view webp);

} // namespace engine
