#pragma once

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "engine/render/Image.h"

#include <span>

namespace engine {

class Material;
class Texture;

struct Vertex {
    Vec2 position;
    Vec2 uv;
    Pixel color; ///< Premultiplied: see `Premultiplied`.
};

Pixel Premultiplied(Color color);

/// Takes what a renderer draws, and joins all that looks alike into one call of the driver.
class Painter {
public:
    /// Room for four vertices a quad, to be filled at once, in world units:
    /// lower left, upper left, upper right, lower right. A null texture is white, a null material plain.
    std::span<Vertex> Quads(size_t count, const Texture* texture, const Material* material);
};

} // namespace engine
