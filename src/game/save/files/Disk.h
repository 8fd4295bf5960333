#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

#include <memory>
#include <vector>

namespace game {

/// The few calls by which the save reaches its one folder; tests put a disk in memory in its place.
/// A power cut may undo any part of what was not synced: a file's bytes by `SyncFile`, names by `SyncFolder`.
class Disk {
public:
    virtual ~Disk() = default;

    /// A folder that isn't there yet is empty.
    virtual Result<std::vector<std::string>> List() = 0;
    virtual Result<std::string> Read(std::string_view name) = 0;
    /// Makes the file, or empties it first.
    virtual Result<> Write(std::string_view name, std::string_view bytes) = 0;
    virtual Result<> SyncFile(std::string_view name) = 0;
    /// In one step, over whatever has the new name.
    virtual Result<> Rename(std::string_view from, std::string_view to) = 0;
    /// A file that isn't there counts as removed.
    virtual Result<> Remove(std::string_view name) = 0;
    virtual Result<> SyncFolder() = 0;
};

/// A folder of the device. The first write makes it.
std::shared_ptr<Disk> RealDisk(const Path& folder);

} // namespace game
