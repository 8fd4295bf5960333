#pragma once

#include "game/frame/Game.h"

namespace game {

/// While one of these lives, the windows' camera draws the board too, from where the board's camera stands.
/// A piece with `SetBoosterHighlight` then shows before a window of the `Middle` layer, and a point of the board's
/// world is the same point of the windows'. A window keeps one in a `std::optional`, and resets that when it is
/// deactivated. Several may live at once: the last one puts camera and windows back.
class BoardAmongWindows {
public:
    BoardAmongWindows();
    ~BoardAmongWindows();
    BoardAmongWindows(const BoardAmongWindows&) = delete;
    BoardAmongWindows& operator=(const BoardAmongWindows&) = delete;
};

} // namespace game
