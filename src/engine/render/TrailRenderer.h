#pragma once

#include "engine/motion/Curve.h"
#include "engine/render/Renderer.h"

#include <vector>

namespace engine {

struct Sprite;

/// A ribbon along the way that its object has come. Its sprite lies along it, with the right end at the object.
class TrailRenderer : public Renderer {
    COMPONENT(TrailRenderer, Renderer); // Fields: sprite, width, life, widthOverLength, alphaOverLength, realTime.

public:
    void SetSprite(Asset<Sprite> sprite) { mSprite = std::move(sprite); }
    /// In its object's units.
    void SetWidth(float width) { mWidth = width; }
    /// Seconds for which a place stays part of it.
    void SetLife(float seconds) { mLife = seconds; }
    /// Forgets the way: call it when the object jumps. Deactivating does it too.
    void Clear() { mPoints.clear(); }

    Rect LocalBounds() const override;
    void Draw(Painter& painter) override;

protected:
    void OnDeactivated() override;
    void LateUpdate() override;

private:
    struct Point {
        Vec2 position; ///< In the world.
        double time;
    };

    void DropOld();
    Vec2 SidewaysAt(size_t index) const;

    Asset<Sprite> mSprite;
    float mWidth = 40;
    float mLife = 0.3f;
    // Factors, from the object (0) to the tail's end (1).
    Curve mWidthOverLength = Curve::Constant(1);
    Curve mAlphaOverLength = Curve::Constant(1);
    bool mRealTime = false;

    double mNow = 0;
    std::vector<Point> mPoints; ///< Oldest first.
};

} // namespace engine
