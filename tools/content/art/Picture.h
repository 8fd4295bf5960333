#pragma once

#include "content/art/Drawing.h"
#include "engine/render/Image.h"

#include <cstdint>
#include <string>
#include <vector>

namespace content {

/// Pixels in memory, clear at first.
class Picture {
public:
    explicit Picture(PixelSize size = {});

    /// Reports a problem, and answers an empty picture, when the renderer refuses the drawing.
    static Picture Render(const Drawing& drawing, const SharedArt& shared);

    /// Copies `other` to (x, y) and repeats its edge for `gutter` pixels all around.
    void Paste(const Picture& other, int x, int y, int gutter);

    // Both have straight alpha.
    std::string ToPng();
    engine::Image ToImage() const;

private:
    uint32_t& At(int x, int y) { return mPixels[static_cast<size_t>(y) * mSize.width + x]; }
    uint32_t At(int x, int y) const { return mPixels[static_cast<size_t>(y) * mSize.width + x]; }

    PixelSize mSize;
    std::vector<uint32_t> mPixels; ///< Premultiplied ARGB, in rows from the top.
};

} // namespace content
