#pragma once

#include "engine/core/Files.h"

namespace content {

/// Makes "7.json" from the drawing "7.level". A "7.json" among the sources is read, and taken as it is.
void BuildLevels(const engine::Path& sources, const engine::Path& output);

} // namespace content
