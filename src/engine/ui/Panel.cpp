/*
 * Works out what widgets inherit from nested panels, where they are clipped, and under which
 * revision their runs are drawn. Layer, order and alpha are folded from the outermost panel
 * inwards along stored links, which the public getters refresh with `Relink` before reading. For
 * drawing, `BeforeDraw` restarts the count of runs, and each `DrawRun` takes the next slot and
 * hands it the current revision.
 */
#include "engine/ui/Panel.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/UIRoot.h"

namespace engine {

DESCRIBE(Panel) {
    type.Field("sortingLayer", &Panel::mSortingLayer);
    type.Field("order", &Panel::mOrder);
    type.Field("alpha", &Panel::mAlpha);
    type.Field("clipping", &Panel::mClipping);
    type.Field("clipOffset", &Panel::mClipOffset);
}

Panel* Panel::Outer() const {
    return Object().Parent() ? Object().Parent()->FindAbove<Panel>(Inactive::Include) : nullptr;
}

void Panel::Relink() const {
    mOuter = Outer();
    if (mOuter) mOuter->Relink();
}

SortingLayer Panel::GetSortingLayer() const {
    Relink();
    return AsLinked().layer;
}

void Panel::SetSortingLayer(SortingLayer layer) {
    mSortingLayer = layer;
    mLayerWasSet = true;
}

int Panel::Order() const {
    Relink();
    return AsLinked().order;
}

void Panel::SetOrder(int order) {
    mOrder = order;
    mOrderWasSet = true;
}

float Panel::FinalAlpha() const {
    Relink();
    return AsLinked().alpha;
}

void Panel::SetClipOffset(Vec2 offset) {
    if (std::exchange(mClipOffset, offset) != offset && onClipMove) onClipMove();
}

Rect Panel::ClipRegion() const {
    if (mClipping != Clipping::None) return {Area().min + mClipOffset, Area().max + mClipOffset};
    // Without clipping, the region is a rectangle of the screen's size around the UI root, brought
    // into the object's space.
    const Vec2 middle = UIRoot::Find() ? UIRoot::Find()->Object().WorldPosition() : Vec2();
    return Object().ToWorld().Inverse().Bounds(Rect::Around(middle, Screen::Get().UISize() / kUIUnitsPerWorldUnit));
}

Rect Panel::WorldClipRegion() const {
    return Object().ToWorld().Bounds(ClipRegion());
}

void Panel::ScrollTo(Vec2 position) {
    // Taken before the object moves, and turned into its own space: 30 units in the parent at a
    // scale of 2 shift the offset by 15 the other way.
    const Vec2 step = Object().ToParent().Inverse().Vector(position - Object().Position());
    Object().SetPosition(position);
    SetClipOffset(mClipOffset - step);
}

Vec2 Panel::ConstrainOffset(const Rect& content) const {
    const Vec2 soft = mClipping == Clipping::Soft ? Softness() : Vec2{};
    return ShiftToCover(content, {ClipRegion().min + soft, ClipRegion().max - soft});
}

void Panel::BeforeDraw() {
    mMeshes.BeginPicture();
    mRunsDrawn = 0;
}

uint64_t Panel::Revision() {
    // Animations write a panel's fields without telling it.
    const Inherited inherited = AsLinked();
    // Changed inheritance takes a new number before the greater one is chosen below; with 5 here
    // and 7 outside, 7 is returned.
    if (std::exchange(mInheritedAtRevision, inherited) != inherited) Wake();
    // A widget of an outer panel hands its alpha and depth down to those of this one.
    return mOuter ? std::max(mRevision, mOuter->Revision()) : mRevision;
}

void Panel::DrawRun(Painter& painter, std::span<const DrawOrder::Entry> run) {
    // Slots stay from picture to picture, so the second run of a picture meets what was last
    // recorded for a second run.
    if (mRunsDrawn == mRuns.size()) mRuns.emplace_back();
    mRuns[mRunsDrawn++].Draw(painter, run, Revision(), mMeshes);
}

Clip Panel::OwnClip() const {
    return mClipping == Clipping::Soft ? Clip::Of(ClipRegion(), Softness(), Object().ToWorld()) : Clip();
}

} // namespace engine
