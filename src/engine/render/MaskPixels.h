#pragma once

#include <cstdint>
#include <vector>

namespace engine {

// A mask's texture is white, with one byte for each pixel's alpha. How that is said depends on the driver.
// Both write into the texture that is bound.

void AllocateMask(int width, int height);
void SendMask(int x, int y, int width, int height, const std::vector<uint8_t>& alphas);

} // namespace engine
