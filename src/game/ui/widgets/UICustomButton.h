#pragma once

#include "engine/ui/Button.h"
#include "game/frame/Game.h"

namespace game {

/// The game's button, and that of the kit in "templates/common". It sounds after it has acted, and ignores clicks that
/// come while another button acts.
class UICustomButton : public Button {
    COMPONENT(UICustomButton, Button); // Fields: mSoundIndex.

public:
    void Click() override;

protected:
    bool TakesClick() const;

private:
    int mSoundIndex = -1; ///< Negative: none.
};

} // namespace game
