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
        std::string hash; ///< The manifest's.
    };
    /// What has become of the last publishing. It ends when the server's own content changes.
    enum class Published { Nothing, Holds, HasEnded };
    enum class IfNothingDiffers { Refuse, Withdraw };
    /// Beside the files for the server: names all that its owner has changed, one a line.
    static constexpr std::string_view kListOfFiles = "files";

    /// The content folders are the made one, then the written one. Without a data folder nothing is published.
    Packages(const std::vector<Path>& contentFolders, const Path& dataFolder);

    /// Null if the built-in manifest can't be read.
    std::shared_ptr<const Offer> Present() const;
    Path FileOf(const BundleHash& package) const;
    /// Of the folders that the server reads the last counts. This adds the one that was published for it, if any was.
    std::vector<Path> WithPublished(std::vector<Path> contentFolders) const;
    Published LastPublished() const;
    /// Its `kListOfFiles`, also if it has ended; empty without one.
    std::string FilesOfLastPublished() const;

    /// Tells whoever publishes what this server has of its own.
    Result<> LeaveNote() const;
    /// Publishes those packages of a content build that differ from the built-in ones, and the files of a folder for
    /// the server itself. Answers the names of what differs. All this replaces what was published before, and holds
    /// until the server's own content changes. So it refuses if the server that has left the note has another. What it
    /// refuses leaves nothing behind.
    Result<std::vector<std::string>> Publish(const Path& builtFolder, const Path& forServer = {},
                                             IfNothingDiffers ifNothingDiffers = IfNothingDiffers::Refuse) const;

private:
    Result<std::vector<std::string>> Replace(const Path& builtFolder, const Path& forServer,
                                             IfNothingDiffers ifNothingDiffers) const;
    Result<> CompareWithNote(const BundleManifest& builtIn) const;
    /// That of the manifest which was published over this built-in one.
    std::string NameOver(std::string_view hashOfBuiltIn) const;

    Path mBuiltIn;
    Path mWritten;
    Path mPublished;
    Path mNote;
    /// Of the server's own files, as they were at its start, when it read them.
    std::string mHashOfOwnFiles;
    /// Parsing takes far longer than reading, and each download asks.
    mutable std::shared_ptr<const Offer> mLastBuiltIn;
    mutable std::shared_ptr<const Offer> mLastPublished;
};

} // namespace server
