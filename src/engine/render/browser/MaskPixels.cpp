#include "engine/render/MaskPixels.h"

#include <GLES3/gl3.h>

namespace engine {

// Browsers can't tell shaders to read one channel for all four. This old format is the nearest: white and alpha.
constexpr GLenum kWhiteAndAlpha = 0x190A;

void AllocateMask(int width, int height) {
    glTexImage2D(GL_TEXTURE_2D, 0, kWhiteAndAlpha, width, height, 0, kWhiteAndAlpha, GL_UNSIGNED_BYTE, nullptr);
}

void SendMask(int x, int y, int width, int height, const std::vector<uint8_t>& alphas) {
    std::vector<uint8_t> twice;
    twice.reserve(2 * alphas.size());
    for (const uint8_t alpha : alphas) twice.insert(twice.end(), 2, alpha);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, kWhiteAndAlpha, GL_UNSIGNED_BYTE, twice.data());
}

} // namespace engine
