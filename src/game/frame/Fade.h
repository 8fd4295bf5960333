#pragma once

#include "engine/core/Enum.h"

namespace game {

/// `Out` darkens the screen, `In` clears it, and `InOut` does the first, holds, and then the second.
NAMED_ENUM(Fade, None, In, Out, InOut);

} // namespace game
