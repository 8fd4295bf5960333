/*
 * Stores masks as one red byte for each pixel and lets shaders read it for all four channels.
 */
#include "engine/render/MaskPixels.h"

#include <GLES3/gl3.h>

namespace engine {

void AllocateMask(int width, int height) {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, nullptr);
    for (const GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A}) {
        glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    }
}

void SendMask(int x, int y, int width, int height, const std::vector<uint8_t>& alphas) {
    // Rows have no padding. With the default of 4, a row of 5 bytes would be read as 8.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RED, GL_UNSIGNED_BYTE, alphas.data());
}

} // namespace engine
