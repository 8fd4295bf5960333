#pragma once

#include "engine/render/Renderer.h"

namespace engine {

struct Sprite;

/// How a sprite fills another size than its own. Either way its border keeps its size.
NAMED_ENUM(SpriteFill, Stretched, Tiled);

class SpriteRenderer : public Renderer {
    COMPONENT(SpriteRenderer, Renderer); // Fields: sprite, size, fill.

public:
    const Asset<Sprite>& GetSprite() const;
    void SetSprite(Asset<Sprite> sprite);
    /// An unknown name is reported once, and nothing is drawn.
    void SetSprite(std::string_view name);

    /// The sprite's own, unless another was set.
    Vec2 Size() const;
    void SetSize(Vec2 size);

    Rect LocalBounds() const override;
    void Draw(Painter& painter) override;
};

} // namespace engine
