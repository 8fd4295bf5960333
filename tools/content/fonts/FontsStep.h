#pragma once

#include "content/Make.h"

namespace content {

/// Makes `<output>/<name>.otf` for each line of `<sources>/sources.txt`, which explains its columns.
void BuildFonts(const Path& sources, const Path& output);

} // namespace content
