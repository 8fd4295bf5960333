#pragma once

#include "engine/core/Files.h"
#include "game/packages/BundleManifest.h"

#include <memory>

namespace server {

using namespace game;

/// The content packages on offer: the built-in ones, and in their places those that were published over them.
/// It looks at the disk each time, so a running server needs no restart.
class Packages {
public:
    struct Offer {
        std::string text; ///< The manifest's file.
        BundleManifest manifest;
        /// The file of a manifest that was made over this one.
        std::string nameOver;
    };

    /// Without a data folder nothing is published.
    Packages(Path builtInFolder, const Path& dataFolder)
        : mBuiltIn(std::move(builtInFolder)), mPublished(dataFolder.empty() ? Path() : dataFolder / "published") {}

    /// Null if the built-in manifest can't be read.
    std::shared_ptr<const Offer> Present() const;
    Path FileOf(const BundleHash& package) const;

    /// Publishes those packages of a content build that differ from the built-in ones, and answers their names.
    /// They replace all that was published before, and hold until the built-in packages change.
    Result<std::vector<std::string>> Publish(const Path& builtFolder) const;

private:
    Path mBuiltIn;
    Path mPublished;
    /// Parsing takes far longer than reading, and each download asks.
    mutable std::shared_ptr<const Offer> mLastBuiltIn;
    mutable std::shared_ptr<const Offer> mLastPublished;
};

} // namespace server
