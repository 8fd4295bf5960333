/*
 * Swaps the scroll view's own measuring for the bounds of one linked object, and keeps the
 * inherited measuring while none is linked.
 */
#include "game/ui/spare/UIScrollViewCustom.h"

#include "engine/core/Describe.h"
#include "engine/ui/Bounds.h"

namespace game {

using namespace engine;

DESCRIBE(UIScrollViewCustom) {
    FIELD(mTrBound);
    // Optional, since `BoundWidget` can search for one.
    type.Field("boundWidget", &UIScrollViewCustom::mBoundWidget).Optional();
}

Widget* UIScrollViewCustom::BoundWidget() const {
    if (mBoundWidget) return mBoundWidget.Get();
    return mTrBound ? mTrBound->Find<Widget>() : nullptr;
}

Rect UIScrollViewCustom::MeasureBounds() const {
    return mTrBound ? WidgetBounds(*mTrBound, Object()) : ScrollView::MeasureBounds();
}

} // namespace game
