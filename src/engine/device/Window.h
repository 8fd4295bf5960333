#pragma once

#include "engine/core/Result.h"

#include <memory>

struct SDL_Window;
union SDL_Event;

namespace engine {

/// The portrait window, with a drawing context that is current for as long as it lives.
/// Open it before the `Engine`, and hand that its size.
class Window {
public:
    /// As large as the display lets a window of this shape be, and no larger than asked. Fails without a display.
    static Result<std::unique_ptr<Window>> Open(const std::string& title, int width, int height);
    ~Window();

    /// In pixels.
    std::pair<int, int> Size() const;

    /// Draws the engine's present state once.
    Result<> ShowPicture();
    /// Runs the engine by the clock until it is asked to quit; closing the window asks that.
    /// `haste` may ask for so many ticks in the place of each that is due.
    Result<> Run(const std::function<int()>& haste = {});

private:
    Window() = default;

    void Receive(const SDL_Event& event);
    void ReceiveMouse(const SDL_Event& event);
    void ReceiveFinger(const SDL_Event& event);
    void SetHidden(bool hidden);
    void GrantWishes();

    SDL_Window* mWindow = nullptr;
    void* mContext = nullptr;
    bool mHidden = false;
    bool mPinching = false; ///< The mouse was pressed with Ctrl held.
};

} // namespace engine
