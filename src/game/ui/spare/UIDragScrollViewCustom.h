#pragma once

#include "engine/ui/DragScrollView.h"
#include "game/frame/Game.h"

namespace engine {
class CenterOnChild;
}

namespace game {

/// Drags a scroll view, and a second one beside it, and zooms their content around the middle of the view: by two
/// fingers, by the wheel, or by dragging with the mouse's second button.
class UIDragScrollViewCustom : public DragScrollView {
    COMPONENT(UIDragScrollViewCustom, DragScrollView);

public:
    using Callback = std::function<void()>;

    bool IsScrollingHorizon() const { return mIsScrollingHorizon; }
    /// 0 without a root to scale.
    float CurScale() const;
    float BaseScale() const { return mBaseScale; }
    Vec2 BaseScaleVec() const { return {mBaseScale, mBaseScale}; }
    float FirstScale() const { return mFirstScale; }
    /// Whether it is zoomed far out.
    bool IsScaleLow() const { return mScaleRoot && CurScale() <= mScaleLowLimit; }

    void OnPan(Vec2 step);

    void ZoomMinScale() { ZoomTo(mMinScale); }
    /// A zoom that takes time needs the horizontal view; without one only the callback runs.
    void ZoomScale(float targetScale, Callback callback, float duration);
    /// Also brings this point of the world to the middle of the horizontal view.
    void ZoomScaleAni(float targetScale, float duration, Vec2 targetPos, Callback callback);
    /// Fits the limits to the screen's shape. Call it once.
    void SetScaleByScreen();

    /// After a one-way drag, and after a zoom by the wheel.
    Callback mCallbackReleaseTouch;
    Callback mCallbackZoom;

protected:
    bool TakesDrag(const Touch&) const override { return true; }
    void OnPress(const Touch& touch) override;
    void OnDrag(const Touch& touch) override;
    void OnRelease(const Touch& touch) override;
    void OnWheel(float notches) override;
    /// Listeners hear neither of a second finger nor of the second button, so this looks for them.
    void Update() override;

private:
    void DragOneWay(const Touch& touch);
    bool IsPinching() const;
    /// Null unless it went down over this view.
    const Touch* SecondMouseButton() const;
    /// False if the limits leave the scale as it is.
    bool ZoomTo(float scale);
    Routine Animate(float targetScale, float duration, std::optional<Vec2> targetPos, Callback callback);
    void MoveTowards(Vec2 pointInRoot, float share);

    Link<ScrollView> mScrollView_Horizontal;
    Link<CenterOnChild> mCenterChild;
    Link<SceneObject> mScaleRoot;
    /// Each drag keeps to the axis along which it begins.
    bool mIsOnlyOneWayScroll = false;
    float mBaseScale = 1;
    float mFirstScale = 0.44f;
    float mMaxScale = 1.5f;
    float mMinScale = 0.3f;
    float mScaleLowLimit = 0.36f;
    float mWheelMultiplier = 0.5f; ///< Scale for each ten notches.
    float mPinchMultiplier = 0.5f; ///< Scale for each pixel of spread.

    bool mIsDecidedDirection = false;
    bool mIsScrollingHorizon = false;
    bool mPressed = false;
};

} // namespace game
