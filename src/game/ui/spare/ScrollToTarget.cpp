/*
 * Both functions turn a world point into the panel position that centres it and share one helper,
 * which starts a spring or jumps there; after a jump the callback runs before the call returns.
 */
#include "game/ui/spare/ScrollToTarget.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PanelSpring.h"

namespace game {
namespace {

void ScrollTo(ScrollView& view, Vec2 position, Arrive arrive, std::function<void()> onFinished) {
    constexpr float kStrength = 10;
    view.Stop();
    if (arrive == Arrive::BySpring) {
        PanelSpring::Begin(view.Object(), position, kStrength).onFinished = std::move(onFinished);
        return;
    }
    view.GetPanel().ScrollTo(position);
    if (onFinished) onFinished();
}

} // namespace

void ScrollToTarget(Ref<ScrollView> view, Vec2 target, Arrive arrive, std::function<void()> onFinished) {
    if (!view) return;
    // The clamping below depends on the content's bounds, and a caller may just have rescaled the
    // content, as `ZoomTo()` does.
    view->InvalidateBounds();
    ScrollTo(*view, view->Constrained(view->PositionCentering(target)), arrive, std::move(onFinished));
}

void ScrollToTargetDontConstrain(Ref<ScrollView> view, Vec2 target, Arrive arrive, std::function<void()> onFinished) {
    if (view) ScrollTo(*view, view->PositionCentering(target), arrive, std::move(onFinished));
}

} // namespace game
