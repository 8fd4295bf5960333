/*
 * Tells a WebP by its head and reads its size from there, without decoding. Ask `IsWebp` first:
 * its check of the length is what lets `SizeOfWebp` read at fixed offsets.
 */
#include "engine/render/Webp.h"

namespace engine {
namespace {

/// As long as the longest head.
constexpr size_t kFewestBytes = 30;

/// The lowest byte comes first.
int NumberAt(std::string_view bytes, size_t offset, size_t byteCount) {
    int number = 0;
    // The bytes 0x34 0x12 give 0x1234.
    for (size_t i = 0; i < byteCount; ++i) number |= static_cast<unsigned char>(bytes[offset + i]) << 8 * i;
    return number;
}

} // namespace

bool IsWebp(std::string_view bytes) {
    return bytes.size() >= kFewestBytes && bytes.starts_with("RIFF") && bytes.substr(8, 4) == "WEBP";
}

std::optional<ImageSize> SizeOfWebp(std::string_view webp) {
    constexpr int kFourteenBits = (1 << 14) - 1;
    const std::string_view kind = webp.substr(12, 4);
    ImageSize size;
    // This head stores both sizes less one, in three bytes each.
    if (kind == "VP8X") size = {NumberAt(webp, 24, 3) + 1, NumberAt(webp, 27, 3) + 1};
    // Two numbers of 14 bits, each less one, lie side by side. The height starts at the seventh
    // bit of byte 22, hence the shift by 6.
    if (kind == "VP8L")
        size = {(NumberAt(webp, 21, 2) & kFourteenBits) + 1, (NumberAt(webp, 22, 3) >> 6 & kFourteenBits) + 1};
    if (kind == "VP8 ") size = {NumberAt(webp, 26, 2) & kFourteenBits, NumberAt(webp, 28, 2) & kFourteenBits};
    return size.width > 0 && size.height > 0 ? std::optional(size) : std::nullopt;
}

} // namespace engine
