/*
 * Places an object at a fraction of a rectangle, the frame, given in the space of its parent, and
 * when stretching first resizes the widget or panel on it. UpdateAnchors does the whole job and
 * keeps the frame it used in mFollowed; LateUpdate compares that with a fresh one and repeats the
 * work on a difference.
 */
#include "engine/ui/Anchor.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/ui/Bounds.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UIRoot.h"

namespace engine {

DESCRIBE(Anchor) {
    type.Field("to", &Anchor::mTo);
    type.Field("target", &Anchor::mTarget).Optional();
    type.Field("side", &Anchor::mSide);
    type.Field("offset", &Anchor::mOffset);
    type.Field("stretch", &Anchor::mStretch);
    type.Field("margin", &Anchor::mMargin);
    type.Field("once", &Anchor::mOnce);
    OPERATION(UpdateAnchors);
}

void Anchor::LateUpdate() {
    if (!mOnce && Frame() != mFollowed) UpdateAnchors();
}

std::optional<Rect> Anchor::Frame() const {
    if (!mTarget && mTo == AnchorFrame::Widget) return mAbove ? std::optional(mAbove->Area()) : std::nullopt;
    const SceneObject* parent = Object().Parent();
    if (!parent) return std::nullopt;
    if (mTarget) return TransformBetween(mTarget->Object(), *parent).Bounds(mTarget->Area());

    const Screen& screen = Screen::Get();
    const Rect frame = mTo == AnchorFrame::Screen ? Rect::Around({}, screen.UISize()) : screen.SafeArea();
    // A parent scaled to zero has no inverse. The empty result makes UpdateAnchors leave the
    // object where it is, and LateUpdate tries again once there is a frame.
    if (parent->ToWorld().Determinant() == 0) return std::nullopt;
    // The screen goes along when the root, which carries the camera, is moved.
    const Vec2 middle = UIRoot::Find() ? UIRoot::Find()->Object().WorldPosition() : Vec2();
    return parent->ToWorld().Inverse().Bounds(
        {middle + frame.min / kUIUnitsPerWorldUnit, middle + frame.max / kUIUnitsPerWorldUnit});
}

void Anchor::UpdateDownTo(const SceneObject& object) {
    // Goes from the top down, because an anchor above may resize the widget that supplies the
    // frame further below.
    if (object.Parent()) UpdateDownTo(*object.Parent());
    auto* anchor = object.Find<Anchor>();
    if (anchor && anchor->IsEnabled() && !anchor->mFollowed) anchor->UpdateAnchors();
}

void Anchor::UpdateAnchors() {
    // Must precede Frame, which reads mAbove.
    mAbove = Object().Parent() ? Object().Parent()->FindAbove<Widget>(Inactive::Include) : nullptr;
    mFollowed = Frame();
    if (!mFollowed) return;
    const Rect frame{mFollowed->min + Vec2{mMargin.x, mMargin.y}, mFollowed->max - Vec2{mMargin.z, mMargin.w}};
    const bool wide = mStretch == Stretch::Horizontal || mStretch == Stretch::Both;
    const bool high = mStretch == Stretch::Vertical || mStretch == Stretch::Both;
    const auto stretched = [=](Vec2 yes, Vec2 no) { return Vec2{wide ? yes.x : no.x, high ? yes.y : no.y}; };

    // A stretched axis uses the widget's own pivot instead of mSide, so that the widget ends
    // exactly on both edges of the frame. With a pivot at the left the fraction is 0 and the
    // object sits at frame.min.x.
    Vec2 side = FractionOf(mSide);
    Vec2 scrolled;
    if (Widget* widget = Object().Find<Widget>()) {
        if (wide) widget->SetWidth(frame.Size().x);
        if (high) widget->SetHeight(frame.Size().y);
        side = stretched(widget->PivotFraction(), side);
    } else if (Panel* panel = Object().Find<Panel>()) {
        const Rect area = panel->Area();
        panel->SetArea(Rect::Around(stretched({}, area.Center()), stretched(frame.Size(), area.Size())));
        side = stretched(FractionOf(Pivot::Center), side);
        // The position is set anew below, so a panel's clip offset has to be taken off again, or a
        // scrolled panel would be placed as if it had not scrolled.
        scrolled = -panel->ClipOffset();
    }
    Object().SetPosition(frame.min + frame.Size() * side + mOffset + scrolled);
}

} // namespace engine
