#pragma once

#include "engine/core/Files.h"
#include "game/packages/BundleManifest.h"

namespace server {

using namespace game;

/// The content packages on offer: the built-in ones, and in their places those that were published over them.
/// It looks at the disk each time, so a running server needs no restart.
class Packages {
public:
    /// Without a data folder nothing is published.
    Packages(Path builtInFolder, const Path& dataFolder)
        : mBuiltIn(std::move(builtInFolder)), mPublished(dataFolder.empty() ? Path() : dataFolder / "published") {}

    Result<BundleManifest> Manifest() const;
    Path FileOf(const BundleHash& package) const;

    /// Publishes those packages of a content build that differ from the built-in ones, and answers their names.
    /// They replace all that was published before, and hold until the built-in packages change.
    Result<std::vector<std::string>> Publish(const Path& builtFolder) const;

private:
    Path mBuiltIn;
    Path mPublished;
};

} // namespace server
