#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Lets a finger pan its object, which glides on when it is let go, and always covers the view.
class DragObject : public Component {
    COMPONENT(DragObject, Component); // Fields: Dampening, Inertia, size.

public:
    float Dampening = -1; ///< How fast it catches up with the finger; negative for at once, which allows no glide.
    float Inertia = 0;    ///< The share of its way that is left for the next frame when the finger has gone.

    /// What must stay covered, in the units of its position.
    void SetViewSize(Vec2 viewSize);
    /// After each change of its scale.
    void OnZoom() { SetViewSize(mViewSize); }
    /// The smallest scale that covers the view.
    float MinimumScale() const;
    /// Moves it by a step on the screen.
    void OnDrag(Vec2 screenDelta);
    /// Puts it as near to this place as its bounds allow.
    void MoveTo(Vec2 position);
    /// Where it was brought to, as its position at scale 1. While its bounds are too narrow for that, it stands
    /// elsewhere.
    Vec2 Place() const { return mPlace; }
    void SetPlace(Vec2 place);

    void OnDeactivated() override { mRemaining = {}; }

private:
    void Update() override;
    Vec2 FingerStep() const;

    Vec2 size; ///< Of its art, unscaled.
    Vec2 mViewSize;
    Vec2 mMaxPosition; ///< Either way from the middle.
    Vec2 mPlace;
    Vec2 mRemaining;
};

} // namespace game
