#include "game/ui/windows/UIBasePopup.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIBasePopup) {
    OPERATION(ClosePopup);
    // The shared frame's close button calls "Close", and shall do just what the back key does.
    type.Operation("Close", &UIBasePopup::ClosePopup);
}

bool UIBasePopup::OnKeyEscapeExcute() {
    ClosePopup();
    return true;
}

} // namespace game
