#pragma once

namespace game {

/// Fades all that lies over the town, so that one can look at that: the lobby's window and the top bar. At 0 they take
/// no taps either. While a `TownEditWindow` is open the lobby stays as it is, since that hides it and brings it back.
void FadeLobby(float alpha);

} // namespace game
