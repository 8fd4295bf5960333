#pragma once

#include "game/ui/rating/RatingDialog.h"

namespace game {

/// Asks whether the player likes the game.
class UIWindowDialogAppraise : public RatingDialog {
    COMPONENT(UIWindowDialogAppraise, RatingDialog);

public:
    static UIWindowDialogAppraise* Open(DialogCallback callBack);
};

} // namespace game
