#pragma once

namespace app {

/// Until the engine ends the back key raises `EventEscape`, unless a text field has the keyboard.
void StartBackKey();

} // namespace app
