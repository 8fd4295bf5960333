#include "app/Session.h"

#include "app/Folders.h"
#include "engine/device/Screen.h"
#include "gallery/Gallery.h"

namespace app {

using namespace engine;

namespace {

/// Phones longer than 1:2 have a notch, and so we pretend one.
void PretendNotch() {
    constexpr float kNotch = 96;
    Screen& screen = Screen::Get();
    screen.SetNotch(screen.Height() > 2 * screen.Width() ? kNotch : 0);
}

} // namespace

Session::Session(const Options& options, EngineOptions::Mode mode)
    : mEngine({.mode = mode,
               .screenWidth = options.width,
               .screenHeight = options.height,
               .seed = options.seed.value_or(1),
               .contentFolders = ContentFolders(),
               .playerFolder = options.player}) {
    PretendNotch();
    gallery::Open(options.page);
}

} // namespace app
