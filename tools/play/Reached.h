#pragma once

#include "play/Options.h"

namespace play {

/// Writes the save of a new player who has won each stage before `options.reached`, with two stars, and has built what
/// these pay for, through the real handlers. It runs an engine of its own on the options' folder, which must hold no
/// save.
Result<> WriteSaveThatHasReached(const Options& options);

} // namespace play
