#pragma once

#include "engine/core/Files.h"

namespace content {

/// Plays an ABC score into an .ogg file that loops without a seam. Mistakes are reported.
void RecordScore(const engine::Path& score, const engine::Path& ogg);

} // namespace content
