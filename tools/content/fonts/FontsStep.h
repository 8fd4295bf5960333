#pragma once

#include "content/Make.h"

namespace content {

/// Makes `<output>/<name>.otf` for each line of `<sources>/sources.txt`, which explains its columns.
void BuildFonts(const Path& sources, const Path& output);

/// What is left of a font: "keep" as in that file.
engine::Result<std::string> CutFont(std::string_view font, std::string_view faceNumber,
                                    std::span<const std::string> keep);

} // namespace content
