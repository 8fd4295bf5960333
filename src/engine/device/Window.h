#pragma once

#include "engine/core/Result.h"

#include <functional>
#include <memory>

namespace engine {

/// The portrait window, with a drawing context that is current for as long as it lives.
/// Open it before the `Engine`, and hand that its size.
class Window {
public:
    /// As large as the display lets a window of this shape be, and no larger than asked. Fails without a display.
    static Result<std::unique_ptr<Window>> Open(const std::string& title, int width, int height);
    virtual ~Window() = default;

    /// In pixels.
    virtual std::pair<int, int> Size() const = 0;

    /// Draws the engine's present state once.
    virtual Result<> ShowPicture() = 0;
    /// Runs the engine by the clock until it is asked to quit; closing the window asks that. In a browser the page goes
    /// on after this has returned, so window and engine must stay.
    /// `haste` may ask for so many ticks in the place of each that is due.
    virtual Result<> Run(const std::function<int()>& haste = {}) = 0;
};

} // namespace engine
