#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Widget.h"

namespace engine {

struct NinePatch;

/// Which part of a picture its `amount` lets show: from the left, from below, or clockwise from the top.
NAMED_ENUM(Reveal, All, Horizontal, Vertical, Radial);

/// What `Picture` and `TexturePicture` share: the ways of filling an area with a part of a texture.
/// A border keeps its size, and the middle stretches or is tiled.
class BasicPicture : public Widget {
    // Fields: fill, flip, hollow, keepAspect, region, reveal, amount, invert, gradientTop, gradientBottom.
    COMPONENT(BasicPicture, Widget);

public:
    SpriteFill GetFill() const { return mFill; }
    void SetFill(SpriteFill fill) { Change(mFill, fill); }
    Flip GetFlip() const { return mFlip; }
    void SetFlip(Flip flip) { Change(mFlip, flip); }
    /// The part of its area that it fills, in fractions. The border always has room.
    void SetRegion(const Rect& region) { Change(mRegion, region); }

    Reveal GetReveal() const { return mReveal; }
    float Amount() const { return mAmount; }
    void SetAmount(float amount) { Change(mAmount, Clamp01(amount)); }

    /// Uploads its texture now instead of a few frames after it is first drawn.
    void UploadEarly() const;

    /// What it fills, in its object's space.
    Rect DrawingArea() const;

protected:
    /// What is shown, as in `Sprite`. Without a texture nothing is.
    struct Source {
        const Texture* texture = nullptr;
        Rect uv;
        Rect innerUv;
        Vec2 size;
        Vec4 border;
    };

    virtual Source GetSource() const = 0;
    const Texture* Fill(std::vector<Vertex>& quads, Color color) override;
    Vec2 NaturalSize() const override { return GetSource().size; }

private:
    NinePatch PatchOf(const Source& source) const;
    void CutToAmount(std::vector<Vertex>& quads, const Rect& area) const;

    SpriteFill mFill = SpriteFill::Stretched;
    Flip mFlip = Flip::None;
    bool mHollow = false;     ///< Only the border is drawn.
    bool mKeepAspect = false; ///< It is drawn as large as fits in the middle of its area, undistorted.
    Rect mRegion{{0, 0}, {1, 1}};
    Reveal mReveal = Reveal::All;
    float mAmount = 1;
    bool mInvert = false; ///< It is revealed from the other end.
    Color mGradientTop;   ///< The two tint the picture, blending from its top edge to its bottom edge.
    Color mGradientBottom;
};

} // namespace engine
