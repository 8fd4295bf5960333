#pragma once

namespace app {

/// Until the engine ends it attends to what may happen in any scene: a new day, a save that can't be read or
/// written, the phone's pause, and an end that the player didn't ask for.
void StartWatchman();

} // namespace app
