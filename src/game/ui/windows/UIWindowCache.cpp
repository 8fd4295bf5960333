/*
 * Raises `UIWriteCacingEvent` before the base class closes the window; the back key takes the same
 * path.
 */
#include "game/ui/windows/UIWindowCache.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"

namespace game {

DESCRIBE(UIWindowCache) {}

void UIWindowCache::Close() {
    UIEvent::Invoke<UIWriteCacingEvent>();
    UIBaseWindow::Close();
}

bool UIWindowCache::OnKeyEscapeExcute() {
    Close();
    return true;
}

} // namespace game
