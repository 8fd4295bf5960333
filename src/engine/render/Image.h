#pragma once

#include "engine/core/Files.h"

#include <cstdint>
#include <vector>

namespace engine {

struct Pixel {
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;
    uint8_t a = 0;

    constexpr bool operator==(const Pixel&) const = default;
};

/// A picture in main memory, top row first. Colours aren't premultiplied, but on their way to the driver.
struct Image {
    int width = 0;
    int height = 0;
    std::vector<Pixel> pixels;

    static Image Filled(int width, int height, Pixel pixel);
    /// PNG or JPEG; outside of pages also WebP.
    static Result<Image> Decode(std::string_view bytes);
    static Result<Image> Load(const Path& file);
    Result<> SavePng(const Path& file) const;

    Pixel& At(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    Pixel At(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }
    /// Each new pixel is the mean of those that it covers.
    Image Resized(int newWidth, int newHeight) const;
    void Premultiply();
    /// Copies `other` with its top left corner to x, y; what hangs over is cut off.
    void Paste(const Image& other, int x, int y);
};

} // namespace engine
