#pragma once

#include "engine/ui/Widget.h"

namespace engine {

/// `Widget` is the nearest one above, or the anchor's `target`.
NAMED_ENUM(AnchorFrame, Widget, Screen, SafeArea);

NAMED_ENUM(Stretch, None, Horizontal, Vertical, Both);

/// Holds its object at a side of a frame, or stretches its widget or clip region over that:
///
///     <also><Anchor to="SafeArea" side="TopRight" offset="-80,-80"/></also>
///     <also><Anchor stretch="Both" margin="28,16,28,16"/></also>
///
/// Plain objects between it and the widget above carry it along when they move.
class Anchor : public Component {
    COMPONENT(Anchor, Component); // Fields: to, target, side, offset, stretch, margin, once.

public:
    /// It does this by itself when it begins to run, and, unless it is `once`, late in each tick in which
    /// its frame has changed.
    void UpdateAnchors();
    /// For code that measures an object before that runs: updates the anchors on and above it that never have.
    static void UpdateDownTo(const SceneObject& object);
    void SetOnce(bool once) { mOnce = once; }

protected:
    void OnActivated() override { UpdateAnchors(); }
    void LateUpdate() override;

private:
    /// The rectangle that it anchors to, in its parent's space.
    std::optional<Rect> Frame() const;

    AnchorFrame mTo = AnchorFrame::Widget;
    Link<Widget> mTarget;
    Pivot mSide = Pivot::Center;
    Vec2 mOffset;
    Stretch mStretch = Stretch::None;
    Vec4 mMargin; ///< Left, bottom, right, top: how far inside the frame its own ends.
    bool mOnce = false;

    Link<Widget> mAbove;
    std::optional<Rect> mFollowed;
};

} // namespace engine
