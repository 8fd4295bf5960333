#pragma once

#include "engine/core/Files.h"
#include "game/puzzle/board/level/Level.h"

namespace game {

/// Makes a whole level, with spawner, pillars and phases, from a few lines of text; content/levels/README.md has the
/// letters. Blanks around a line don't count, so a test can draw its board in place:
///
///     ReadLevelDrawing(R"(colors: red blue
///                         goals: crates, 4 red
///                         L.1.R
///                         rrbbr)")
///
/// `file` stands in a failure's reason, and its name is the level's id if that is a number: "7.level".
Result<Level> ReadLevelDrawing(std::string_view text, const Path& file = "drawing");

/// A drawing or, if its name ends in ".json", a level file, from anywhere on the disk.
Result<Level> ReadLevelFromDisk(const Path& file);

/// The colour blocks that fill the board and its two hidden rows. Cells under crates count from the start.
int BlocksToKeep(const Level& level);

} // namespace game
