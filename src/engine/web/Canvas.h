#pragma once

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "engine/render/Image.h"

namespace engine {

struct Coverage;

/// Paints on an opaque picture in main memory. Places are pixels from the top left, and may lie anywhere.
class Canvas {
public:
    Canvas(int width, int height, Color ground);

    void Fill(const Rect& area, float cornerRadius, Color color);
    /// A line along the inside of the area's edge.
    void Outline(const Rect& area, float cornerRadius, float width, Color color);
    void Stamp(const Coverage& glyph, Vec2 pen, Color color);
    /// Stretches the picture over `place`, and shows what of it lies in `area`.
    void Paste(const Image& picture, const Rect& place, const Rect& area, float cornerRadius);

    Image Finish() && { return std::move(mImage); }

private:
    /// Lays the colour that `colorAt` gives for the middle of each pixel of the area over that pixel.
    template <class ColorAt> void Paint(const Rect& area, const ColorAt& colorAt);

    Image mImage;
};

} // namespace engine
