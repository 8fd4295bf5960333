/*
 * Chooses a child and springs the scroll view so that the child comes to the middle. OnActivated
 * registers with the view; Recenter then picks the child, either by pages dragged or by nearness,
 * and TurnPage steps from the one chosen last. These paths meet in CenterOn, which records the
 * choice in mCentered and starts the spring.
 */
#include "engine/ui/CenterOnChild.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/PanelSpring.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchRouter.h"

#include <limits>

namespace engine {

DESCRIBE(CenterOnChild) {
    type.Field("strength", &CenterOnChild::mStrength);
    type.Field("nextPageThreshold", &CenterOnChild::mNextPageThreshold);
    OPERATION(TurnPage);
}

void CenterOnChild::OnActivated() {
    mScrollView = Object().FindAbove<ScrollView>(Inactive::Include);
    if (mScrollView) return mScrollView->SetCenterOnChild(this);
    LogWarning("\"{}\" centres on its children, which needs a scroll view on or above it.", Object().Name());
    SetEnabled(false);
}

void CenterOnChild::Recenter() {
    if (!mScrollView) return;
    // A drag beyond the threshold counts pages from mCentered; before a first child is chosen only
    // nearness can decide.
    if (const int pages = PagesDragged(); pages != 0 && mCentered) TurnPage(pages);
    else if (SceneObject* nearest = NearestChild()) CenterOn(*nearest);
}

void CenterOnChild::TurnPage(int step) {
    if (!mCentered) return;
    SceneObject* neighbour = Neighbour(*mCentered, step);
    // At either end it springs back to the same child, which undoes the drag.
    CenterOn(neighbour ? *neighbour : *mCentered);
}

void CenterOnChild::NoteNearest() {
    // While a spring is moving the view, mCentered already names its destination, and the child
    // nearest now may be one it merely passes.
    if (mScrollView && !mScrollView->MovingSpring()) mCentered = NearestChild();
}

void CenterOnChild::CenterOn(SceneObject& child) {
    if (!mScrollView) return;
    // Set before onCenter is called, so that CenteredObject gives the new child there. The same
    // child may be chosen again, and onCenter is called for that too.
    mCentered = child;
    // Not by way of the world: an opening window may still be scaled to nothing.
    const Vec2 step = mScrollView->View().Center() - TransformBetween(child, mScrollView->Object()).origin;
    PanelSpring::Begin(mScrollView->Object(), mScrollView->PositionAfter(step), mStrength).onFinished = onFinished;
    if (onCenter) onCenter(child);
}

SceneObject* CenterOnChild::NearestChild() const {
    constexpr float kSecondsAhead = 1.0f / 9;
    // The content moves with the momentum, so the child that will arrive is now upstream of the
    // middle. At 900 units per second to the right, the aim is 100 units left of the centre.
    const Vec2 aim = mScrollView->View().Center() - mScrollView->Momentum() * kSecondsAhead;
    SceneObject* nearest = nullptr;
    float least = std::numeric_limits<float>::max();
    for (SceneObject& child : Object().Children()) {
        const float distance = Distance(TransformBetween(child, mScrollView->Object()).origin, aim);
        // Of two children equally far away the earlier one stays chosen.
        if (!child.IsActiveSelf() || distance >= least) continue;
        nearest = &child;
        least = distance;
    }
    return nearest;
}

int CenterOnChild::PagesDragged() const {
    const Touch* touch = TouchRouter::Get().CurrentTouch();
    if (!touch || mNextPageThreshold <= 0) return 0;
    const Vec2 drag = TouchRouter::StepIn(Object(), touch->WholeDrag());
    const Movement movement = mScrollView->GetMovement();
    const float back = movement == Movement::Horizontal ? drag.x
                       : movement == Movement::Vertical ? -drag.y
                                                        : drag.Length();
    // Dragging right or down brings back the page before. With a threshold of 50, a horizontal
    // drag of -80 gives 1, one of 80 gives -1, and one of exactly 50 gives 0.
    if (std::abs(back) <= mNextPageThreshold) return 0;
    return back > 0 ? -1 : 1;
}

SceneObject* CenterOnChild::Neighbour(const SceneObject& child, int step) const {
    std::vector<SceneObject*> pages;
    for (SceneObject& each : Object().Children()) {
        if (each.IsActiveSelf()) pages.push_back(&each);
    }
    // Counted with a sign, so that a step back from the first page gives -1 and fails the range
    // check below instead of wrapping round.
    const ptrdiff_t place = std::ranges::find(pages, &child) - pages.begin() + step;
    return place >= 0 && place < std::ssize(pages) ? pages[static_cast<size_t>(place)] : nullptr;
}

} // namespace engine
