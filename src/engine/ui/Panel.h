#pragma once

#include "engine/render/ClipArea.h"
#include "engine/render/Renderer.h"
#include "engine/ui/WidgetMeshes.h"

#include <functional>

namespace engine {

/// `Soft` hides what lies outside the clip region, with hard edges at a softness of 0.
/// `Constrain` only gives scrolling its limits.
NAMED_ENUM(Clipping, None, Soft, Constrain);

/// Sorts, fades and clips the widgets on and below its object, and keeps their quads: moving, scaling or fading a
/// whole panel rebuilds nothing. Its clip also holds for other renderers, and for touches.
class Panel : public ClipArea {
    COMPONENT(Panel, ClipArea); // Fields: sortingLayer, order, alpha, clipping, clipOffset.

public:
    /// The nearest above it, or null.
    Panel* Outer() const;

    // In a template these count from the outer panel, so that a list lies where it stands in its window.
    // What code sets holds by itself.

    SortingLayer GetSortingLayer() const;
    void SetSortingLayer(SortingLayer layer);
    int Order() const;
    void SetOrder(int order);

    float Alpha() const { return mAlpha; }
    void SetAlpha(float alpha) { mAlpha = alpha; }
    /// With that of the outer panels.
    float FinalAlpha() const;

    Clipping GetClipping() const { return mClipping; }
    void SetClipping(Clipping clipping) { mClipping = clipping; }
    Vec2 ClipOffset() const { return mClipOffset; }
    void SetClipOffset(Vec2 offset);
    /// `Area` moved by the offset, in its object's space. Without clipping it is the screen.
    Rect ClipRegion() const;
    Rect WorldClipRegion() const;
    /// Moves its object there and the offset the other way: the widgets move, and the clip region seems to stand.
    void ScrollTo(Vec2 position);
    /// `ShiftToCover` of a rectangle in its object's space and the part of the clip region that is fully seen.
    Vec2 ConstrainOffset(const Rect& content) const;

    /// After each change of the offset.
    std::function<void()> onClipMove;

    const WidgetMeshes& Meshes() const { return mMeshes; }

protected:
    void BeforeDraw() override { mMeshes.BeginPicture(); }
    Clip OwnClip() const override;

private:
    friend class Widget;

    /// What holds for its widgets, by way of `mOuter`.
    struct Inherited {
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
        float alpha = 1;
    };

    void Relink() const;
    Inherited AsLinked() const {
        const Inherited outer = mOuter ? mOuter->AsLinked() : Inherited();
        return {mLayerWasSet ? mSortingLayer : std::max(outer.layer, mSortingLayer),
                mOrderWasSet ? mOrder : outer.order + mOrder, outer.alpha * mAlpha};
    }

    SortingLayer mSortingLayer = SortingLayer::Default;
    int mOrder = 0;
    float mAlpha = 1;
    Clipping mClipping = Clipping::None;
    Vec2 mClipOffset;

    bool mLayerWasSet = false;
    bool mOrderWasSet = false;
    mutable Link<Panel> mOuter; ///< As `Relink` found it.
    WidgetMeshes mMeshes;
};

} // namespace engine
