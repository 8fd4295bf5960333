#pragma once

#include "engine/core/Files.h"
#include "game/tables/TableStore.h"

namespace game {

struct OvaTable;

enum class CdnType { NoneCdn, Ova };

/// Where the episodes of ova.csv are, on the server and on the device. Each has a Korean version and one for all
/// others.
namespace Episodes {

constexpr int kStartOvaIndex = 88000;

constexpr int GetOvaNum(int index) {
    return index - kStartOvaIndex;
}

/// Loads the table if it isn't there.
RowRef<OvaTable> Find(int index);

/// Empty when the row is missing, or names no file for this device.
std::string GetStreamingPath(int index);
/// 0 for a missing row.
float GetFileMb(CdnType type, int index);

/// Whether episodes are fetched anew each time, instead of being kept.
bool IsUseStreaming();
void SetUseStreaming(bool streams);

Path GetSaveFileFullPath(int index);
bool IsExistOvaFile(int index);
bool IsExistOvaFiles();
/// Other files in their folder stay.
void DeleteOvaFiles();

} // namespace Episodes
} // namespace game
