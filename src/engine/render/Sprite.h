#pragma once

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// A named picture in an atlas. One unit of its drawing is one local unit of the object that shows it.
struct Sprite {
    std::string name;
    Asset<Texture> texture;
    Rect uv; ///< `min` is what the lower left corner shows. v = 0 is the texture's top row.
    Vec2 size;
    Vec2 pivot{0.5f, 0.5f}; ///< Fractions of the size, from the lower left.
    Vec4 border;            ///< Left, bottom, right, top: what keeps its size when it is stretched.

    /// Its rectangle around the pivot, when it is drawn at this size.
    Rect Bounds(Vec2 drawnSize) const { return {-drawnSize * pivot, drawnSize - drawnSize * pivot}; }
    /// The part of `uv` within the border.
    Rect InnerUv() const;

    /// By its bare name, from whichever "art/*.atlas" has it.
    static Result<Asset<Sprite>> Load(Assets& assets, std::string_view name);
    /// The names of all sprites in "art/ATLAS.atlas", in its order; none if there is no such file.
    static std::vector<std::string> NamesIn(Assets& assets, std::string_view atlas);
    std::string_view Name() const { return name; }
};

} // namespace engine
