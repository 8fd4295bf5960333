/*
 * Turns a value and a seen share, both from 0 to 1, into the thumb's size and place, and a drag of
 * the thumb back into a value. Both ways go through Travel, so they agree on length and sign. A
 * drag counts from the value at the press, not from the last step.
 */
#include "engine/ui/ScrollBar.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/HitBox.h"

namespace engine {

DESCRIBE(ScrollBar) {
    type.Field("thumb", &ScrollBar::mThumb);
    type.Field("leastThumbLength", &ScrollBar::mLeastThumbLength);
    type.Field("inverted", &ScrollBar::mInverted);
}

void ScrollBar::OnCreated() {
    if (mThumb) mThumb->Object().GetOrAdd<HitBox>();
    Show(mValue, mBarSize);
}

Vec2 ScrollBar::ThumbSize() const {
    Vec2 size = Size();
    float& length = IsUpright() ? size.y : size.x;
    length = std::min(length, std::max(length * mBarSize, mLeastThumbLength));
    return size;
}

Vec2 ScrollBar::Travel() const {
    // On an upright track of 500 with a thumb of 100 this is (0, -400): value 0 puts the thumb 200
    // above the centre, value 1 as far below.
    return (Size() - ThumbSize()) * Vec2{1, -1} * (mInverted ? -1.0f : 1.0f);
}

void ScrollBar::Show(float value, float barSize) {
    mValue = Clamp01(value);
    mBarSize = Clamp01(barSize);
    if (!mThumb) return;
    mThumb->SetSize(ThumbSize());
    mThumb->Object().SetPosition(Area().Center() + Travel() * (mValue - 0.5f));
    mThumb->Object().SetActive(mBarSize < 1);
}

void ScrollBar::OnDrag(const Touch& touch) {
    const Vec2 travel = Travel();
    if (travel == Vec2{}) return;
    const Vec2 drag = TouchRouter::StepIn(Object(), touch.WholeDrag());
    Show(mValueAtPress + Dot(drag, travel) / travel.LengthSquared(), mBarSize);
    onChange.Tell();
}

} // namespace engine
