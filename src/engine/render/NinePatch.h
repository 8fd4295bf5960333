#pragma once

#include "engine/render/Vertex.h"

#include <vector>

namespace engine {

/// A picture whose border keeps its size while its middle fills the rest of a rectangle.
/// Where the rectangle is too small for the border, that shrinks.
struct NinePatch {
    Rect drawing;
    Rect outerUv; ///< `min` is what the lower left corner shows; swap the ends, and the border's, to flip it.
    Rect innerUv;
    Vec4 border; ///< Left, bottom, right, top, in the units of `drawing`.
};

/// Appends up to nine quads; parts without area are left out.
void AppendStretched(std::vector<Vertex>& vertices, const NinePatch& patch, Pixel color);

/// The middle repeats from the lower left at `tileSize`, and the edges with it; the last tiles are cut off.
void AppendTiled(std::vector<Vertex>& vertices, const NinePatch& patch, Vec2 tileSize, Pixel color);

} // namespace engine
