#pragma once

#include "content/Make.h"

namespace content {

/// Makes `<output>/<atlas>.atlas` and its PNG pages from each folder `<sources>/<atlas>/` of SVG sprites.
/// `content/art/README.md` tells how they are drawn.
void BuildArt(const Path& sources, const Path& output);

} // namespace content
