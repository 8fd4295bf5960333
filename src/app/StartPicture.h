#pragma once

namespace app {

/// Covers the screen with the game's title, and fades away by itself. It needs nothing of the game to be loaded.
void ShowStartPicture();

} // namespace app
