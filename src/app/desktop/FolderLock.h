#pragma once

#include "engine/core/Files.h"

#include <memory>

namespace app {

/// Keeps a second game out of a player's folder for as long as it lives. The system lets go of it after a crash.
class FolderLock {
public:
    /// Fails only if another game holds it. A folder that can't be written is played in all the same.
    static engine::Result<std::unique_ptr<FolderLock>> Take(const engine::Path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    explicit FolderLock(int folder) : mFolder(folder) {}

    int mFolder;
};

} // namespace app
