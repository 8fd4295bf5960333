#pragma once

#include "engine/ui/Listeners.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"

namespace engine {

/// A track, upright if it is higher than wide, with a thumb that shows which part of something long is seen.
/// Only the thumb takes touches, so that a slip of the finger loses nobody's place.
class ScrollBar : public Picture, public DragListener {
    COMPONENT(ScrollBar, Picture); // Fields: thumb, leastThumbLength, inverted.

public:
    /// 0 at the top or left end, unless it is `inverted`.
    float Value() const { return mValue; }
    /// The share that is seen. At 1 there is no thumb.
    float BarSize() const { return mBarSize; }
    /// Tells nobody.
    void Show(float value, float barSize);

    /// The player has moved the thumb.
    Listeners<> onChange;
    Listeners<> onDragFinished;

protected:
    void OnCreated() override;
    void OnPress(const Touch&) override { mValueAtPress = mValue; }
    void OnDrag(const Touch& touch) override;
    void OnRelease(const Touch&) override { onDragFinished.Tell(); }

private:
    bool IsUpright() const { return Size().y > Size().x; }
    Vec2 ThumbSize() const;
    /// The thumb's way from value 0 to 1.
    Vec2 Travel() const;

    Link<Widget> mThumb;
    float mLeastThumbLength = 88;
    bool mInverted = false;

    float mValue = 0;
    float mBarSize = 1;
    float mValueAtPress = 0;
};

} // namespace engine
