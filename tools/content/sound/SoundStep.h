#pragma once

#include "engine/core/Files.h"

namespace content {

/// Makes an effect of each .recipe and a piece of music of each .abc score: an .ogg file under the same name.
/// The recipes in kit/ are the instruments that the others play.
void BuildSound(const engine::Path& sources, const engine::Path& output);

} // namespace content
