/*
 * Passes the movement of each drag on to the callback, if there is one.
 */
#include "game/ui/widgets/UIDragReceiver.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIDragReceiver) {}

void UIDragReceiver::OnDrag(const Touch& touch) {
    // Calls a copy, so that the callback may replace `mOnDrag` while it runs.
    if (const std::function<void(Vec2)> onDrag = mOnDrag) onDrag(touch.delta);
}

} // namespace game
