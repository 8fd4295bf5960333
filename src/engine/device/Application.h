#pragma once

#include "engine/core/Math.h"
#include "engine/core/Service.h"

#include <optional>
#include <string>

namespace engine {

/// What the game wishes of the device that it runs on. The window reads this once a picture; without one, nobody does.
class Application : public Service<Application> {
public:
    struct Rumble {
        float strength = 1; ///< 0 to 1.
        float seconds = 0.1f;
    };

    /// Pictures a second, at most. Ticks stay at 60.
    int targetFrameRate = 60;
    bool keepAwake = false;
    /// The mouse is hidden and can't leave the window.
    bool cursorLocked = false;
    /// Otherwise time stands still while the window is hidden.
    bool runInBackground = false;
    /// Where on the screen one is typing: an input method shows its candidates beside that, and keys don't cover it.
    Rect typingPlace;
    /// The line there, for keyboards that correct what was typed before.
    std::string typedLine;
    size_t typedCaret = 0; ///< In bytes.
    /// Set it to shake a game pad once.
    std::optional<Rumble> rumble;
};

} // namespace engine
