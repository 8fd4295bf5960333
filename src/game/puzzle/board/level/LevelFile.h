#pragma once

#include "engine/core/Result.h"
#include "game/puzzle/board/level/Level.h"

namespace game {

/// So many columns fit the screen. A stage refuses a wider level.
constexpr int kMostColumns = 9;

/// Reads "levels/ID.json" from the packages. A failure names the file and what is wrong with it.
Result<Level> LoadLevelFile(int id);

/// Levels are downloaded, so nothing in the text is trusted: a level that comes out has a size that the board can
/// carry, one entry for each cell in each layer, and no cell or row outside the board. Whether it can be won is the
/// level check's question. `file` is only for the reason.
Result<Level> ReadLevel(std::string_view text, std::string_view file);

/// What `ReadLevel` reads. Members that hold their default are left out.
std::string WriteLevel(const Level& level);

/// The promises of `ReadLevel`, for a level that was made in another way.
Result<> ValidateLevel(const Level& level);

/// What "$type" begins with.
inline constexpr std::string_view kLevelRecordPrefix = "Quarvel.Game.Common.";

/// A new record of one of the classes that a level may hold, by its name without the prefix. Otherwise null.
std::shared_ptr<LevelRecord> MakeLevelRecord(std::string_view className);

} // namespace game
