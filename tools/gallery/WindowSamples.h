#pragma once

// Each window shows itself in the gallery, and in the test of all windows, through its samples. A feature lists them in
// one file of tools/gallery/windows/, and no other file needs a line:
//
//     const WindowSamples kSamples("Shop", {
//         {"UIGiftPopup", "three gifts", BackKey::Closes, [] { Open<UIGiftPopup>({.count = 3}); }},
//     });

#include "engine/render/Image.h"
#include "game/ui/windows/UIManager.h"

#include <span>

namespace gallery {

/// What the back key does while the window is on top.
enum class BackKey {
    Closes,
    Stays,        ///< It takes the key, and nothing opens or closes.
    OpensAnother, ///< It stays, and a question or a menu opens over it.
    HandsOn,      ///< It leaves the key to the window below.
};

struct WindowSample {
    /// As in UIResource.cpp.
    std::string_view window;
    /// What sets this sample apart from the window's others; may be empty.
    std::string_view variant;
    BackKey backKey;
    /// Opens the window, after setting up all that it needs: goods in the save, a stage. The tables are loaded, no
    /// other window is shown, and the player is new and logged in. What another sample has told a manager is still
    /// there.
    std::function<void()> open;
    /// Seconds until it has finished opening and takes taps.
    float settleSeconds = 0.5f;

    /// "UIGiftPopup: three gifts"
    std::string Title() const;
    /// The topmost window of its class that is shown and not closing, or null.
    game::UIBaseWindow* FindShown() const;
};

/// The samples of one feature. Making one registers it, so it stands at namespace scope.
class WindowSamples {
public:
    WindowSamples(std::string_view feature, std::vector<WindowSample> samples);
    WindowSamples(const WindowSamples&) = delete;
    WindowSamples& operator=(const WindowSamples&) = delete;

    /// By the features' names.
    static std::span<const WindowSamples* const> All();
    static std::vector<const WindowSample*> Of(std::string_view window);

    std::string_view Feature() const { return mFeature; }
    std::span<const WindowSample> Samples() const { return mSamples; }

private:
    std::string_view mFeature;
    std::vector<WindowSample> mSamples;
};

template <class Window> Window* Open(const typename Window::Data& data = {}) {
    return game::UIManager::Instance()->OpenModalWindow<Window>(data);
}

/// Takes away what a sample has brought: all windows, the roots of the world, and the player's progress.
void ClearSample();

/// A picture of each sample whose title or feature holds these words, all on one sheet. It plays the running engine,
/// whose content must be started, in its language and the shape of its screen.
engine::Result<engine::Image> WindowsSheet(std::string_view words = "");

} // namespace gallery
