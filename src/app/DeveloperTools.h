#pragma once

namespace app {

/// Shows the frame-rate line and the console's "..." button until the engine ends.
void StartDeveloperTools();

} // namespace app
