#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// Sets "Pressed" in its object's animator for a while after each click of its object's button.
class UIAnimatedButton : public Component {
    COMPONENT(UIAnimatedButton, Component); // Operations: OnButtonClick.

public:
    /// Plays the press animation; from its beginning, if the last press still shows.
    void OnButtonClick();

protected:
    void OnActivated() override;

private:
    Routine ShowPress();
    void SetPressed(bool pressed);

    bool mBlockInput = false; ///< A press shows.
};

} // namespace game
