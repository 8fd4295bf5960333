#pragma once

#include "engine/core/Files.h"
#include "game/packages/BundleManifest.h"

#include <memory>

namespace server {

using namespace game;

/// The content packages on offer: the built-in ones, and in their places those that were published over them. Beside
/// these lies what was published for the server itself, which nobody can download. It looks at the disk each time, so a
/// running server needs no restart.
class Packages {
public:
    struct Offer {
        std::string text; ///< The manifest's file.
        BundleManifest manifest;
        /// The manifest's. By it others tell that they belong to this one.
        std::string hash;
    };

    /// Without a data folder nothing is published.
    Packages(Path builtInFolder, const Path& dataFolder)
        : mBuiltIn(std::move(builtInFolder)),
          mPublished(dataFolder.empty() ? Path() : dataFolder / "published"),
          mNote(dataFolder.empty() ? Path() : dataFolder / "built-in-packages") {}

    /// Null if the built-in manifest can't be read.
    std::shared_ptr<const Offer> Present() const;
    Path FileOf(const BundleHash& package) const;
    /// Of the folders that the server reads the last counts. This adds the one that was published for it, if any was.
    std::vector<Path> WithPublished(std::vector<Path> contentFolders) const;

    /// Tells whoever publishes where this server has its built-in packages.
    Result<> LeaveNote() const;
    /// Publishes those packages of a content build that differ from the built-in ones, and the files of a folder for
    /// the server itself. Answers the names of what players will notice. All this replaces what was published before,
    /// and holds until the built-in packages change. So it refuses if the server that has left the note has others.
    Result<std::vector<std::string>> Publish(const Path& builtFolder, const Path& forServer = {}) const;

private:
    Result<> CompareWithNote(const BundleManifest& builtIn) const;

    Path mBuiltIn;
    Path mPublished;
    Path mNote;
    /// Parsing takes far longer than reading, and each download asks.
    mutable std::shared_ptr<const Offer> mLastBuiltIn;
    mutable std::shared_ptr<const Offer> mLastPublished;
};

} // namespace server
