#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// Offers to go and collect stars.
class UIWindowLackPiece : public UIBasePopup {
    COMPONENT(UIWindowLackPiece, UIBasePopup);

public:
    /// Runs once, if the player agrees.
    void SetClickAction(Callback action) { mClickAction = std::move(action); }

private:
    void OnCollectPieceClick();

    Callback mClickAction;
};

} // namespace game
