/*
 * Moves a panel towards a target by a share of the remaining way in each tick, and calls back on
 * arrival. `Begin` sets the state; while moving, `Update` asks for the next position, scrolls
 * there and ends once that equals the target.
 */
#include "engine/ui/PanelSpring.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"

namespace engine {
namespace {

PanelSpring* gCurrent = nullptr;

} // namespace

DESCRIBE(PanelSpring) {}

PanelSpring& PanelSpring::Begin(SceneObject& panel, Vec2 target, float strength) {
    auto& spring = panel.GetOrAdd<PanelSpring>();
    spring.mTarget = target;
    spring.mStrength = strength;
    spring.mMoving = true;
    spring.onFinished = {};
    spring.OnBegin();
    return spring;
}

PanelSpring* PanelSpring::Current() {
    return gCurrent;
}

Vec2 PanelSpring::Interpolated() const {
    // The share follows from strength times tick length: a product of 0.1 covers about 9.5 percent
    // of what is left.
    return Lerp(Object().Position(), mTarget, 1 - std::exp(-mStrength * kTickSeconds));
}

Vec2 PanelSpring::NextPosition() {
    constexpr float kNear = 0.3f;
    const Vec2 next = Interpolated();
    // Far down a long list, the last steps are too small for a float.
    return next == Object().Position() || Distance(next, mTarget) < kNear ? mTarget : next;
}

void PanelSpring::Update() {
    if (!mMoving) return;
    const Vec2 next = NextPosition();
    // Settled before the scroll and the callback, so that a `Begin` from within either keeps its
    // effect.
    mMoving = next != mTarget;
    // Whoever hears of the move may begin anew.
    const std::function<void()> finished = mMoving ? nullptr : std::exchange(onFinished, {});
    Object().Get<Panel>().ScrollTo(next);
    if (!finished) return;
    gCurrent = this;
    finished();
    gCurrent = nullptr;
}

} // namespace engine
