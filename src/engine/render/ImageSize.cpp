#include "engine/render/ImageSize.h"

#include "engine/render/Webp.h"

#include <stb_image.h>

namespace engine {
namespace {

/// The library also knows formats that we never use, and reads them with less care.
bool IsPngOrJpeg(std::string_view bytes) {
    return bytes.starts_with("\x89PNG\r\n") || bytes.starts_with("\xFF\xD8\xFF");
}

} // namespace

std::optional<ImageSize> ImageSize::Of(std::string_view bytes) {
    if (IsWebp(bytes)) return SizeOfWebp(bytes);
    ImageSize size;
    const auto* first = reinterpret_cast<const stbi_uc*>(bytes.data());
    if (!IsPngOrJpeg(bytes) ||
        !stbi_info_from_memory(first, static_cast<int>(bytes.size()), &size.width, &size.height, nullptr))
        return std::nullopt;
    return size;
}

} // namespace engine
