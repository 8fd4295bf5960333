#pragma once

#include "engine/render/Renderer.h"

namespace engine {

struct Sprite;

/// How a sprite fills another size than its own. Either way its border keeps its size.
NAMED_ENUM(SpriteFill, Stretched, Tiled);

/// Mirrors around the pivot.
NAMED_ENUM(Flip, None, Horizontal, Vertical, Both);

class SpriteRenderer : public Renderer {
    COMPONENT(SpriteRenderer, Renderer); // Fields: sprite, size, fill, flip.

public:
    const Asset<Sprite>& GetSprite() const { return mSprite; }
    void SetSprite(Asset<Sprite> sprite) { mSprite = std::move(sprite); }
    /// An unknown name is reported once, and nothing is drawn; nor is for an empty one.
    void SetSprite(std::string_view name);

    /// The sprite's own, unless another was set.
    Vec2 Size() const;
    /// Zero on both axes gives it the sprite's own again.
    void SetSize(Vec2 size) { mSize = size; }
    void SetFill(SpriteFill fill) { mFill = fill; }
    Flip GetFlip() const { return mFlip; }
    void SetFlip(Flip flip) { mFlip = flip; }

    Rect LocalBounds() const override;
    void Draw(Painter& painter) override;

private:
    Transform Mirror() const;
    void DrawPatch(Painter& painter, const Rect& rect, const Transform& toWorld) const;

    Asset<Sprite> mSprite;
    Vec2 mSize;
    SpriteFill mFill = SpriteFill::Stretched;
    Flip mFlip = Flip::None;
};

} // namespace engine
