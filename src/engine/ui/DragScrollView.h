#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/TouchRouter.h"

namespace engine {

class ScrollView;

/// Hands the touches of all hit boxes on and below its object to a scroll view. Each scroll view has one by itself;
/// add another for an area beside it.
class DragScrollView : public Component, public DragListener {
    COMPONENT(DragScrollView, Component); // Fields: scrollView.

public:
    /// Unless one is set: the nearest on or above its object. May be null.
    ScrollView* GetScrollView() const;
    void SetScrollView(ScrollView* view);

protected:
    bool TakesDrag(const Touch& touch) const override;
    bool IsCoasting() const override;
    void OnPress(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnRelease(const Touch& touch) override;
    void OnWheel(float notches) override;
    void OnDeactivated() override { LetGo(); }

private:
    void LetGo();

    Link<ScrollView> mScrollView;
    Ref<ScrollView> mHeld;
};

} // namespace engine
