#include "engine/render/ImageSize.h"

#include <stb_image.h>

namespace engine {

std::optional<ImageSize> ImageSize::Of(std::string_view bytes) {
    ImageSize size;
    const auto* first = reinterpret_cast<const stbi_uc*>(bytes.data());
    if (!stbi_info_from_memory(first, static_cast<int>(bytes.size()), &size.width, &size.height, nullptr))
        return std::nullopt;
    return size;
}

} // namespace engine
