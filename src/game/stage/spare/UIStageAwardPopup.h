#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

/// The banner before the spare moves turn into special blocks. It closes by itself.
class UIStageAwardPopup final : public UIBasePopup {
    COMPONENT(UIStageAwardPopup, UIBasePopup);

public:
    void OpenPopup(Callback onClose) override;

private:
    Routine CloseLater();
};

} // namespace game
