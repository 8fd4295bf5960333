#pragma once

#include "engine/render/Clip.h"
#include "engine/scene/Component.h"

namespace engine {

/// Clips all renderers on and below its object to a rectangle around it. Areas may be nested.
class ClipArea : public Component {
    COMPONENT(ClipArea, Component); // Fields: size, center, softness.

public:
    /// In its object's space, like the softness.
    void SetArea(const Rect& area);
    void SetSoftness(Vec2 softness) { mSoftness = softness; }

private:
    friend class DrawOrder;
    friend class Graphics;

    void OnActivated() override;
    void OnDeactivated() override;
    Clip InWorld() const;

    Vec2 mSize{100, 100};
    Vec2 mCenter;
    Vec2 mSoftness;
    const ClipArea* mOuter = nullptr; ///< Kept true by `DrawOrder`, for the time of drawing.
};

} // namespace engine
