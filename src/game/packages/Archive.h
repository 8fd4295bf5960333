#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

#include <memory>
#include <vector>

namespace game {

/// A zip file or a plain folder, read through PhysicsFS. What it holds is foreign: no path leads out of it.
class Archive {
public:
    static constexpr int64_t kLargestFile = int64_t{64} << 20; ///< Bytes, once unpacked.

    /// PhysicsFS mounts a path only once, so all who open it at the same time share one `Archive`.
    static Result<std::shared_ptr<const Archive>> Open(const Path& path);
    Archive(std::string path, std::string mountPoint) : mPath(std::move(path)), mMountPoint(std::move(mountPoint)) {}
    ~Archive();
    Archive(const Archive&) = delete;
    Archive& operator=(const Archive&) = delete;

    bool Has(std::string_view path) const;
    Result<std::string> Read(std::string_view path) const;
    /// The paths of all files below `folder`, which is empty or ends in "/". Fails for a name that leads outside.
    Result<std::vector<std::string>> List(std::string_view folder) const;

private:
    std::string mPath;
    std::string mMountPoint;
};

} // namespace game
