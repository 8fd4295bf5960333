#pragma once

#include "engine/scene/Component.h"

#include <functional>

namespace engine {

class ScrollView;

/// Makes the scroll view on or above its object come to rest with one of this object's children in the middle.
/// For the first and the last to get there without resistance, give the view a `padding`.
class CenterOnChild : public Component {
    COMPONENT(CenterOnChild, Component); // Fields: strength, nextPageThreshold.

public:
    /// Springs to the child that the view's momentum heads for. A touch that has been dragged further than
    /// `nextPageThreshold`, if that is set, turns exactly one page instead.
    virtual void Recenter();
    void CenterOn(SceneObject& child);
    /// 1 is the next child, -1 the one before. At an end it stays.
    void TurnPage(int step);
    /// Code may have moved the view: the next page is counted from the child that is nearest the middle now.
    void NoteNearest();
    /// The child that is in the middle or on its way there; null at first.
    SceneObject* CenteredObject() const { return mCentered.Get(); }

    /// Is called as soon as a child is chosen, before the movement.
    std::function<void(SceneObject&)> onCenter;
    /// Is called each time a child has arrived in the middle.
    std::function<void()> onFinished;

protected:
    /// The active child so many places from this one, or null.
    virtual SceneObject* Neighbour(const SceneObject& child, int step) const;

    void OnActivated() override;
    void OnFirstFrame() override { Recenter(); }

private:
    SceneObject* NearestChild() const;
    /// What the present touch asks for: -1, 0 or 1.
    int PagesDragged() const;

    float mStrength = 10;
    float mNextPageThreshold = 0;

    Link<ScrollView> mScrollView;
    Ref<SceneObject> mCentered;
};

} // namespace engine
