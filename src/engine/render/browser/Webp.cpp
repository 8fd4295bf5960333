/*
 * Refuses whatever it is given, without looking at the bytes.
 */
#include "engine/render/Webp.h"

namespace engine {

Result<Image> DecodeWebp(std::string_view) {
    return Fail("a page reads no WebP but into textures.");
}

} // namespace engine
