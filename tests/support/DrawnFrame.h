#pragma once

#include <functional>

namespace game {

struct DrawnFrame {
    double milliseconds = 0; ///< Of the game's thread.
    double drawing = 0;      ///< Those of them after the ticks.
    bool isInSight = false;  ///< Nothing covered the screen before or after.
};

/// Lets these ticks pass, draws once, and times both. Drawing is clipped to one pixel, since a phone's graphics chip
/// does the filling.
DrawnFrame DrawFrame(const std::function<void()>& ticks);

} // namespace game
