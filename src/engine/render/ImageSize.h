#pragma once

#include <optional>
#include <string_view>

namespace engine {

struct ImageSize {
    int width = 0;
    int height = 0;

    /// From the head of a WebP, PNG or JPEG, without decoding it: a small file can claim a huge picture.
    /// None for any other bytes.
    static std::optional<ImageSize> Of(std::string_view bytes);
};

} // namespace engine
