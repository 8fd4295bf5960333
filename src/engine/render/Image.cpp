/*
 * Decodes, resizes, combines and saves pictures held as rows of four-byte pixels, one after
 * another without gaps. Loading and saving go through memory, so file access stays apart from the
 * codecs. Most failures come back as a `Result` whose text `Load` prefixes with the file's name.
 */
#include "engine/render/Image.h"

#include "engine/render/ImageSize.h"
#include "engine/render/Webp.h"

#include <stb_image.h>
#include <stb_image_write.h>

#include <algorithm>
#include <cstring>
#include <memory>

namespace engine {
namespace {

constexpr int kChannels = 4;

/// The old rows or columns that new one number `index` covers: at least one.
std::pair<int, int> Covered(int index, int oldCount, int newCount) {
    // Shrinking 10 columns to 4 gives the edges 0, 2, 5, 7 and 10, so none is lost or counted
    // twice. Enlarging 2 to 4 gives 0, 0, 1, 1 and 2, where the second `edge` plus one keeps a
    // range from being empty. The product is taken in 64 bits so that it can't overflow.
    const auto edge = [&](int64_t i) { return static_cast<int>(i * oldCount / newCount); };
    return {edge(index), std::max(edge(index + 1), edge(index) + 1)};
}

/// Weighted by alpha, so that the colour of what can't be seen doesn't seep in.
Pixel Mean(const Image& image, std::pair<int, int> columns, std::pair<int, int> rows) {
    uint64_t r = 0, g = 0, b = 0, a = 0, count = 0;
    for (int y = rows.first; y < rows.second; ++y) {
        for (int x = columns.first; x < columns.second; ++x, ++count) {
            const Pixel pixel = image.At(x, y);
            r += pixel.r * pixel.a;
            g += pixel.g * pixel.a;
            b += pixel.b * pixel.a;
            a += pixel.a;
        }
    }
    // Everything covered is clear, and the colours would be divided by zero.
    if (a == 0) return {};
    const auto rounded = [](uint64_t sum, uint64_t parts) { return static_cast<uint8_t>((sum + parts / 2) / parts); };
    // Colours are divided by the sum of alpha, but alpha by the number of pixels: opaque red
    // beside a clear pixel gives full red at alpha 128.
    return {rounded(r, a), rounded(g, a), rounded(b, a), rounded(a, count)};
}

} // namespace

Image Image::Filled(int width, int height, Pixel pixel) {
    return {width, height, std::vector(static_cast<size_t>(width) * height, pixel)};
}

Result<Image> Image::Decode(std::string_view bytes) {
    if (!ImageSize::Of(bytes)) return Fail("this is no WebP, PNG or JPEG.");
    // stb_image doesn't read WebP, so that format has its own decoder.
    if (IsWebp(bytes)) return DecodeWebp(bytes);
    int width = 0;
    int height = 0;
    // The pointer frees stb's memory on every way out. Asking for four channels makes the bytes
    // fit `Pixel`, whatever the file holds.
    const std::unique_ptr<stbi_uc, decltype(&stbi_image_free)> decoded(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), static_cast<int>(bytes.size()), &width,
                              &height, nullptr, kChannels),
        stbi_image_free);
    if (!decoded) return Fail("this is no picture that can be read.");
    const auto* first = reinterpret_cast<const Pixel*>(decoded.get());
    return Image{width, height, std::vector(first, first + static_cast<size_t>(width) * height)};
}

Result<Image> Image::Load(const Path& file) {
    const Result<std::string> bytes = ReadFile(file);
    if (!bytes) return bytes.Why();
    Result<Image> image = Decode(*bytes);
    if (!image) return Fail("{}: {}", file.string(), image.Reason());
    return image;
}

Result<> Image::SavePng(const Path& file) const {
    std::string bytes;
    // stb hands over the encoded bytes through this callback, possibly in several pieces, so they
    // are appended.
    const auto append = [](void* to, void* data, int size) {
        static_cast<std::string*>(to)->append(static_cast<const char*>(data), size);
    };
    if (pixels.empty() || !stbi_write_png_to_func(append, &bytes, width, height, kChannels, pixels.data(), 0))
        return Fail("{}: a picture of {} x {} can't be written.", file.string(), width, height);
    return WriteFile(file, bytes);
}

// Each new pixel is the mean of the old ones it covers; when enlarging, that is a single one, so
// pixels repeat rather than blend. An empty image gives a clear one of the new size.
Image Image::Resized(int newWidth, int newHeight) const {
    Image resized = Filled(newWidth, newHeight, {});
    if (pixels.empty()) return resized;
    for (int y = 0; y < newHeight; ++y) {
        const auto rows = Covered(y, height, newHeight);
        for (int x = 0; x < newWidth; ++x) resized.At(x, y) = Mean(*this, Covered(x, width, newWidth), rows);
    }
    return resized;
}

void Image::Premultiply() {
    for (Pixel& pixel : pixels) {
        const auto scaled = [alpha = pixel.a](uint8_t value) {
            // Adding 127 rounds to the nearest: 255 at alpha 128 becomes 128. Alpha 255 leaves a
            // colour unchanged, and alpha 0 makes it 0.
            return static_cast<uint8_t>((value * alpha + 127) / 255);
        };
        pixel = {scaled(pixel.r), scaled(pixel.g), scaled(pixel.b), pixel.a};
    }
}

// Overwrites without blending, and only where the two overlap. A picture 10 wide, pasted at x = -3
// into one 5 wide, gives its columns 3 to 7.
void Image::Paste(const Image& other, int x, int y) {
    const int left = std::max(x, 0);
    const int right = std::min(x + other.width, width);
    // Without overlap in width the count to copy would be zero or negative. Without overlap in
    // height the loop simply doesn't run.
    if (left >= right) return;
    for (int row = std::max(y, 0); row < std::min(y + other.height, height); ++row) {
        const auto from = other.pixels.begin() + static_cast<ptrdiff_t>(row - y) * other.width + (left - x);
        std::copy_n(from, right - left, &At(left, row));
    }
}

} // namespace engine
