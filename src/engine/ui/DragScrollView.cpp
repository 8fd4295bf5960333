/*
 * Forwards touches and wheel turns to a scroll view. The view is looked up when a finger goes down
 * and held in mHeld until release, so one touch deals with one view throughout, even if
 * SetScrollView is called meanwhile. The wheel looks it up each time.
 */
#include "engine/ui/DragScrollView.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"

namespace engine {

DESCRIBE(DragScrollView) {
    type.Field("scrollView", &DragScrollView::mScrollView).Optional();
}

ScrollView* DragScrollView::GetScrollView() const {
    return mScrollView ? mScrollView.Get() : Object().FindAbove<ScrollView>(Inactive::Include);
}

void DragScrollView::SetScrollView(ScrollView* view) {
    mScrollView = view;
}

bool DragScrollView::TakesDrag(const Touch& touch) const {
    return mHeld && mHeld->TakesDrag(touch);
}

bool DragScrollView::IsCoasting() const {
    // A button beside the list stays a button, however fast that runs.
    const ScrollView* view = GetScrollView();
    return view && view->IsRunning() && Object().IsWithin(view->Object()) && view->IsCoasting();
}

void DragScrollView::OnPress(const Touch&) {
    mHeld = GetScrollView();
    if (mHeld) mHeld->Press();
}

void DragScrollView::OnDrag(const Touch& touch) {
    if (mHeld) mHeld->Drag(touch);
}

void DragScrollView::OnRelease(const Touch&) {
    LetGo();
}

void DragScrollView::LetGo() {
    // Emptied before Release is called, so a release followed by deactivation, or the other way
    // round, lets go of the view only once.
    if (const Ref<ScrollView> held = std::exchange(mHeld, nullptr)) held->Release();
}

void DragScrollView::OnWheel(float notches) {
    if (ScrollView* view = GetScrollView()) view->Scroll(notches);
}

} // namespace engine
