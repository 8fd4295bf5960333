#pragma once

#include "content/Make.h"

namespace content {

/// Makes `<output>/<atlas>.atlas` and its pages, which are WebP, from each folder `<sources>/<atlas>/` of SVG sprites.
/// `content/art/README.md` tells how they are drawn.
void BuildArt(const Path& sources, const Path& output);
/// The same for sprites that may also use the ids and classes of these files.
void BuildArtWith(std::span<const Path> borrowed, const Path& sources, const Path& output);

} // namespace content
