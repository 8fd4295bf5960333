/*
 * Runs the stored action, if there is one, and closes the window.
 */
#include "game/stage/spare/UIWindowLackPiece.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(UIWindowLackPiece) {
    OPERATION(OnCollectPieceClick);
}

void UIWindowLackPiece::OnCollectPieceClick() {
    // Emptied before the call, so a second click can't run it again.
    if (const Callback action = std::exchange(mClickAction, {})) action();
    Close();
}

} // namespace game
