#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <functional>

namespace engine {

/// Scrolls the panel of its object to a position, fast at first and ever slower, in real time.
class PanelSpring : public Component {
    COMPONENT(PanelSpring, Component);

public:
    /// Takes the spring that the object has, of whatever class, and forgets its last `onFinished`.
    /// After 1 / `strength` seconds a third of the way is left.
    static PanelSpring& Begin(SceneObject& panel, Vec2 target, float strength);
    /// The one whose `onFinished` runs; else null.
    static PanelSpring* Current();

    bool IsMoving() const { return mMoving; }
    /// Leaves the panel where it is now. `onFinished` is not called.
    void Stop() { mMoving = false; }
    Vec2 Target() const { return mTarget; }
    float Strength() const { return mStrength; }

    /// Is called once, when the panel arrives.
    std::function<void()> onFinished;

protected:
    virtual void OnBegin() {}
    /// Where it is after this tick. It has arrived when that is the target.
    virtual Vec2 NextPosition();
    Vec2 Interpolated() const;

    void Update() override;

private:
    Vec2 mTarget;
    float mStrength = 0;
    bool mMoving = false;
};

} // namespace engine
