#pragma once

#include "engine/render/ClipArea.h"
#include "engine/render/DrawGroup.h"
#include "engine/render/Renderer.h"
#include "engine/ui/RecordedRun.h"

#include <functional>

namespace engine {

/// `Soft` hides what lies outside the clip region, with hard edges at a softness of 0.
/// `Constrain` only gives scrolling its limits.
NAMED_ENUM(Clipping, None, Soft, Constrain);

/// Sorts, fades and clips the widgets on and below its object, and keeps their quads: moving, scaling or fading a
/// whole panel rebuilds nothing, and while its widgets rest they are not even visited.
/// Its clip also holds for other renderers, and for touches.
class Panel : public ClipArea, private DrawGroup {
    COMPONENT(Panel, ClipArea); // Fields: sortingLayer, order, alpha, clipping, clipOffset.

public:
    /// The nearest above it, or null.
    Panel* Outer() const;

    // In a template these count from the outer panel, so that a list lies where it stands in its window.
    // A value that code sets is absolute: the outer panel no longer counts.

    SortingLayer GetSortingLayer() const;
    void SetSortingLayer(SortingLayer layer);
    int Order() const;
    void SetOrder(int order);

    float Alpha() const { return mAlpha; }
    void SetAlpha(float alpha) { mAlpha = alpha; }
    /// Its alpha times that of the outer panels.
    float FinalAlpha() const;

    Clipping GetClipping() const { return mClipping; }
    Vec2 ClipOffset() const { return mClipOffset; }
    void SetClipOffset(Vec2 offset);
    /// `Area` moved by the offset, in its object's space. Without clipping it is the screen.
    Rect ClipRegion() const;
    Rect WorldClipRegion() const;
    /// Moves its object there and the offset the other way: the widgets move, and the clip region seems to stand.
    void ScrollTo(Vec2 position);
    /// `ShiftToCover` of a rectangle in its object's space and the part of the clip region that is fully seen.
    Vec2 ConstrainOffset(const Rect& content) const;

    /// Is called after each change of the clip offset.
    std::function<void()> onClipMove;

    const WidgetMeshes& Meshes() const { return mMeshes; }

protected:
    void BeforeDraw() override;
    Clip OwnClip() const override;

private:
    friend class Widget;

    /// What its widgets inherit from this panel and the outer ones.
    struct Inherited {
        SortingLayer layer = SortingLayer::Default;
        int order = 0;
        float alpha = 1;

        bool operator==(const Inherited&) const = default;
    };

    uint64_t Revision() override;
    void DrawRun(Painter& painter, std::span<const DrawOrder::Entry> run) override;
    /// One of its widgets has changed.
    void Wake() { mRevision = ++sLastRevision; }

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
    mutable Link<Panel> mOuter; ///< The outer panel as of the last `Relink`.
    WidgetMeshes mMeshes;

    /// Revisions count across all panels, so that the newest change of nested panels has the greatest.
    static inline uint64_t sLastRevision = 0;
    uint64_t mRevision = ++sLastRevision;
    Inherited mInheritedAtRevision;
    /// Other renderers and inner panels cut its widgets into several runs.
    std::vector<RecordedRun> mRuns;
    size_t mRunsDrawn = 0; ///< In this picture.
};

} // namespace engine
