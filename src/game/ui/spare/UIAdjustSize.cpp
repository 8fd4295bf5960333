/*
 * Measures its widgets at scale 1 in the target's space, shrinks them by the tighter axis, then
 * measures again to shift them inside.
 */
#include "game/ui/spare/UIAdjustSize.h"

#include "engine/core/Describe.h"
#include "engine/ui/Bounds.h"

namespace game {

DESCRIBE(UIAdjustSize) {
    FIELD(mObjTargetSize);
    FIELD(mTable).Optional();
    OPERATION(Refresh);
}

void UIAdjustSize::Refresh() {
    if (mTable) mTable->Reposition();
    Object().SetScale(1);
    if (!mObjTargetSize) return;

    const SceneObject& target = *mObjTargetSize;
    const Rect room = WidgetBounds(target);
    const Vec2 needed = WidgetBounds(Object(), target).Size();
    if (std::min({room.Size().x, room.Size().y, needed.x, needed.y}) == 0) return;
    // Room of 200 by 100 for widgets of 400 by 100 gives 0.5 and 1, so the scale becomes 0.5.
    const Vec2 fit = room.Size() / needed;
    Object().SetScale(std::min({fit.x, fit.y, 1.0f}));

    const Vec2 shift = ShiftToCover(WidgetBounds(Object(), target), room);
    Object().SetWorldPosition(Object().WorldPosition() + target.ToWorld().Point(shift) - target.WorldPosition());
}

} // namespace game
