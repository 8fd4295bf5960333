#pragma once

#include "content/Make.h"

namespace content {

/// Makes one WebP from each SVG below `sources`, under the same path: for pictures that are too large for an atlas, and
/// are loaded only when they are shown. They use the shared art of the folder `art` beside `sources`.
void BuildImages(const Path& sources, const Path& output);
/// The same as PNG, which every reader of a web page knows.
void BuildSitePictures(const Path& sources, const Path& output);

} // namespace content
