#pragma once

// The save as it travels to the server: whole, or as its difference from what the server has confirmed.

#include <cstdint>

namespace game {

struct GameLogFile;
struct GameTableFile;
struct RQCacheChangeUploadPacket;
struct RQCacheUploadAllPacket;
struct RQLogsUploadPacket;

/// `challengeSeason` is the end of the present challenge week: the progress of an earlier one is never sent.
RQCacheUploadAllPacket CompleteUpload(const GameTableFile& play, int64_t challengeSeason);
/// A part that is the same in both is absent.
RQCacheChangeUploadPacket ChangeUpload(const GameTableFile& play, const GameTableFile& table, int64_t challengeSeason);
/// Whether the player has done anything in `play` that `table` lacks. What passes by itself doesn't count.
bool HoldsNewDeeds(const GameTableFile& play, const GameTableFile& table);
/// Where they are, for a developer: "gold, buildings".
std::string PartsWithNewDeeds(const GameTableFile& play, const GameTableFile& table);
/// A number for all that the player has done in `play`, again without what passes by itself.
int64_t MarkOfDeeds(const GameTableFile& play);
/// Without the device's id.
RQLogsUploadPacket LogsUpload(const GameLogFile& logs);

} // namespace game
