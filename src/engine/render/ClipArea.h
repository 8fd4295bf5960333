#pragma once

#include "engine/render/Clip.h"
#include "engine/scene/Component.h"

namespace engine {

/// Clips all renderers on and below its object to a rectangle around it. Areas may be nested.
class ClipArea : public Component {
    COMPONENT(ClipArea, Component); // Fields: size, center, softness.

public:
    /// What the running areas on and above an object let through, in the world.
    static Clip Around(const SceneObject& object);

    /// The area and the softness are measured in its object's space.
    Rect Area() const { return Rect::Around(mCenter, mSize); }
    void SetArea(const Rect& area);
    Vec2 Softness() const { return mSoftness; }
    void SetSoftness(Vec2 softness) { mSoftness = softness; }

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    /// What this area alone lets through, in the world.
    virtual Clip OwnClip() const;

private:
    friend class DrawOrder;
    friend class Graphics;

    Clip InWorld() const;

    Vec2 mSize{100, 100};
    Vec2 mCenter;
    Vec2 mSoftness;
    const ClipArea* mOuter = nullptr; ///< Kept true by `DrawOrder`, for the time of drawing.
};

} // namespace engine
