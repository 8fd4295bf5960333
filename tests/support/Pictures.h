#pragma once

#include "engine/render/Image.h"

#include <gtest/gtest.h>

namespace engine {

/// Compares with tests/pictures/NAME.png. A picture that differs is left in build/pictures, beside one that shows
/// where. Under `./test approve` it becomes the approved one instead.
testing::AssertionResult LooksAsApproved(const Image& picture, std::string_view name);

} // namespace engine
