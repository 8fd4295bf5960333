#pragma once

#include "engine/core/Files.h"
#include "game/tables/Language.h"

namespace content {

/// Writes the one file with all that the game in a browser needs before it has fetched the packages: what ships inside
/// the app beside them, and two small ones that stand in for "fonts" and "tables". They know the letters of the first
/// windows, and of all texts in languages with so many, and which font shows them. The music follows in a file of its
/// own.
///
/// It begins with a line "SIZE PATH" for each file and an empty one. Then come their bytes.
engine::Result<> WriteStartPack(const engine::Path& sources, const engine::Path& made, const engine::Path& file,
                                game::Letters letters);

} // namespace content
