/*
 * Decides which packages are in force, the built-in ones or a set published over them, and
 * publishes such sets. Present reads the manifests anew at each call, so a running server picks up
 * a set once its manifest lies in the published folder. The manifest's name is derived from the
 * state of content/, which ties the set to that state. LeaveNote records what the server started
 * with, and Publish fails where CompareWithNote finds a difference.
 */
#include "server/web/Packages.h"

#include "engine/core/Text.h"

// In the folder of published files, a package is named by its hash. A manifest is named by a hash of the server's own
// content that it was made over, and a folder with files for the server by the hash of the manifest that it came with.

namespace server {
namespace {

namespace fs = std::filesystem;

Result<BundleManifest> ReadManifest(const Path& file) {
    const Result<std::string> text = ReadFile(file);
    return text ? BundleManifest::FromText(*text) : text.Why();
}

// Taken over the text that ToText makes, not over the file's bytes. Replace names a folder by it
// before the manifest is written, and WithPublished after it was read, so both must come to the
// same text.
std::string HashOf(const BundleManifest& manifest) {
    return HashCodeOf(manifest.ToText());
}

/// "0.1.0" is followed by "0.1.0.1", and that by "0.1.0.2". A number has three digits.
std::string VersionAfter(const BundleManifest& manifest) {
    const std::vector<std::string_view> numbers = Split(manifest.mBundleVersion, '.');
    const bool hasFourth = numbers.size() > 3;
    const int fourth = hasFourth ? ParseNumber<int>(numbers.back()).value_or(0) : 0;
    const size_t end = hasFourth ? manifest.mBundleVersion.rfind('.') : std::string::npos;
    return fmt::format("{}.{}", manifest.mBundleVersion.substr(0, end), std::min(fourth + 1, 999));
}

/// Null if the file holds no manifest.
std::shared_ptr<const Packages::Offer> Renewed(std::shared_ptr<const Packages::Offer>& last, const Path& file) {
    Result<std::string> text = ReadFile(file);
    // Times and sizes may be the same after a quick second publishing; its bytes are not.
    if (text && last && last->text == *text) return last;
    Result<BundleManifest> manifest = text ? BundleManifest::FromText(*text) : text.Why();
    if (!manifest) return nullptr;
    // Must come before the next line moves the manifest away.
    std::string hash = HashOf(*manifest);
    last = std::make_shared<Packages::Offer>(std::move(*text), std::move(*manifest), std::move(hash));
    return last;
}

std::set<std::string> NamesIn(const Path& folder) {
    std::set<std::string> names;
    std::error_code missing;
    for (const fs::directory_entry& file : fs::directory_iterator(folder, missing))
        names.insert(file.path().filename());
    return names;
}

/// On a full disk the server can't store what its players do, and drops them all.
Result<> LeavesRoomForServer(const Path& folder) {
    constexpr uintmax_t kLeastRoom = 10'000'000;
    std::error_code unknown;
    const fs::space_info space = fs::space(folder, unknown);
    if (unknown || space.available >= kLeastRoom) return {};
    return Fail("Nothing was published: it would leave the server less than 10 MB in {}. Make room first.",
                folder.string());
}

void RemoveAllBut(const Path& folder, const std::set<std::string>& names) {
    std::error_code onlyTakesRoom;
    for (const fs::directory_entry& file : fs::directory_iterator(folder, onlyTakesRoom)) {
        if (!names.contains(file.path().filename())) fs::remove_all(file, onlyTakesRoom);
    }
}

/// Sorted, as paths below the folder.
std::vector<std::string> FilesIn(const Path& folder) {
    std::vector<std::string> names;
    std::error_code missing;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder, missing)) {
        if (file.is_regular_file()) names.push_back(file.path().lexically_relative(folder));
    }
    // A folder is walked in no certain order, but HashOfFiles needs the same one at each run.
    std::ranges::sort(names);
    return names;
}

/// Empty for a file that can't be read.
std::string HashOfFile(const Path& file) {
    const Result<std::string> bytes = ReadFile(file);
    return bytes ? HashCodeOf(*bytes) : "";
}

std::string HashOfFiles(const Path& folder) {
    std::string hashes;
    // Each file adds its hash and its name, so a renamed file changes the result too. A missing
    // folder counts as an empty one.
    for (const std::string& name : FilesIn(folder)) hashes += fmt::format("{} {}\n", HashOfFile(folder / name), name);
    return HashCodeOf(hashes);
}

/// `to` then holds nothing else.
Result<> CopyFiles(const Path& from, const Path& to) {
    std::error_code missing;
    fs::remove_all(to, missing);
    for (const std::string& name : FilesIn(from)) {
        const Result<std::string> bytes = ReadFile(from / name);
        if (!bytes) return bytes.Why();
        if (Result<> written = WriteFile(to / name, *bytes); !written) return written;
    }
    return {};
}

} // namespace

Packages::Packages(const std::vector<Path>& contentFolders, const Path& dataFolder)
    : mBuiltIn(contentFolders.front() / "assetbundles"), mWritten(contentFolders.back()) {
    // mPublished then stays empty, by which Present, FileOf and WithPublished know that there is
    // no published folder.
    if (dataFolder.empty()) return;
    mPublished = dataFolder / "published";
    mNote = dataFolder / "built-in-packages";
    mHashOfOwnFiles = HashOfFiles(mWritten / "server");
}

std::string Packages::NameOver(std::string_view hashOfBuiltIn) const {
    // A change of either hash changes the name. After an update of content/ the manifest published
    // before is therefore no longer found, and Present falls back on the built-in one.
    return fmt::format("{}.txt", HashCodeOf(fmt::format("{} {}", hashOfBuiltIn, mHashOfOwnFiles)));
}

std::shared_ptr<const Packages::Offer> Packages::Present() const {
    std::shared_ptr<const Offer> builtIn = Renewed(mLastBuiltIn, mBuiltIn / BundleManifest::kFileName);
    if (!builtIn || mPublished.empty()) return builtIn;
    const std::shared_ptr<const Offer> published = Renewed(mLastPublished, mPublished / NameOver(builtIn->hash));
    return published ? published : builtIn;
}

Path Packages::FileOf(const BundleHash& package) const {
    std::error_code missing;
    // Published packages lie under their hash, built-in ones under their name. One manifest can
    // list both, so each package is looked up for itself.
    const bool isPublished = !mPublished.empty() && fs::exists(mPublished / package.hashCode, missing);
    return isPublished ? mPublished / package.hashCode : mBuiltIn / package.name;
}

std::vector<Path> Packages::WithPublished(std::vector<Path> contentFolders) const {
    const std::shared_ptr<const Offer> present = Present();
    if (present && !mPublished.empty()) contentFolders.push_back(mPublished / present->hash);
    return contentFolders;
}

Packages::Published Packages::LastPublished() const {
    // Compares pointers, as Present hands out mLastBuiltIn itself when no published manifest
    // applies.
    if (Present() != mLastBuiltIn) return Published::Holds;
    // One that was withdrawn has left no more than its manifest.
    std::error_code missing;
    const auto isMore = [](const fs::directory_entry& file) { return file.path().extension() != ".txt"; };
    return std::ranges::any_of(fs::directory_iterator(mPublished, missing), isMore) ? Published::HasEnded
                                                                                    : Published::Nothing;
}

std::string Packages::FilesOfLastPublished() const {
    std::error_code missing;
    for (const fs::directory_entry& folder : fs::directory_iterator(mPublished, missing)) {
        // Packages lie here as plain files, so nothing can be read below them and the search goes
        // on. Replace clears former folders away, so the first list found is the one to answer.
        if (Result<std::string> list = ReadFile(folder.path() / kListOfFiles)) return std::move(*list);
    }
    return "";
}

Result<> Packages::LeaveNote() const {
    // The folder comes last and is read back as all that follows the first line break, so only the
    // hash must be free of one.
    return WriteFile(mNote, fmt::format("{}\n{}", mHashOfOwnFiles, mBuiltIn.native()), Readers::OwnerOnly);
}

Result<> Packages::CompareWithNote(const BundleManifest& builtIn) const {
    const Result<std::string> note = ReadFile(mNote);
    if (!note)
        return Fail("No server has run with the data in {}. Start yours first, or name its folder with --data.",
                    mNote.parent_path().string());
    const size_t hashEnd = note->find('\n');
    const std::string folder = note->substr(hashEnd + 1);
    const Result<BundleManifest> theirs = ReadManifest(Path(folder) / BundleManifest::kFileName);
    if (!theirs) return Fail("The packages of the server can't be read; start it anew: {}", theirs.Reason());
    // These are the two parts that NameOver joins. If either differed, the new manifest would get
    // a name that the server doesn't look for.
    if (HashOf(*theirs) == HashOf(builtIn) && note->substr(0, hashEnd) == mHashOfOwnFiles) return {};
    return Fail("The server with {} was started with another state of content/, so its players would get nothing. "
                "Publish from that state, or first update the server and start it anew.",
                folder);
}

Result<std::vector<std::string>> Packages::Publish(const Path& builtFolder, const Path& forServer,
                                                   IfNothingDiffers ifNothingDiffers) const {
    const std::set<std::string> former = NamesIn(mPublished);
    Result<std::vector<std::string>> names = Replace(builtFolder, forServer, ifNothingDiffers);
    if (!names) RemoveAllBut(mPublished, former);
    return names;
}

Result<std::vector<std::string>> Packages::Replace(const Path& builtFolder, const Path& forServer,
                                                   IfNothingDiffers ifNothingDiffers) const {
    const Result<BundleManifest> builtIn = ReadManifest(mBuiltIn / BundleManifest::kFileName);
    if (!builtIn) return builtIn.Why();
    if (const Result<> same = CompareWithNote(*builtIn); !same) return same.Why();
    const Result<BundleManifest> built = ReadManifest(builtFolder / BundleManifest::kFileName);
    if (!built) return built.Why();

    BundleManifest next = *builtIn;
    const std::shared_ptr<const Offer> present = Present();
    next.mBundleVersion = VersionAfter(present ? present->manifest : *builtIn);
    std::vector<std::string> names;
    const std::string manifestFile = NameOver(HashOf(*builtIn));
    std::set<std::string> files{manifestFile};
    for (const BundleHash& package : built->mBuildHash) {
        const auto old = std::ranges::find(next.mBuildHash, package.name, &BundleHash::name);
        if (old != next.mBuildHash.end() && old->hashCode == package.hashCode) continue;
        if (old != next.mBuildHash.end()) {
            // The count and the volume are kept beside the list, so they are lowered by hand, and
            // before erase makes `old` invalid. Of 3 packages with 900 bytes, taking out one of
            // 200 leaves 2 with 700.
            --next.mBundleCount;
            next.mBundleVolume -= old->size;
            next.mBuildHash.erase(old);
        }

        const Result<std::string> bytes = ReadFile(builtFolder / package.name);
        if (!bytes) return bytes.Why();
        next.Add(package.name, *bytes);
        // A reference into the list, used up before the next Add can move the entries. It relies
        // on Add putting the new one last.
        const std::string& hash = next.mBuildHash.back().hashCode;
        if (const Result<> written = WriteFile(mPublished / hash, *bytes); !written) return written.Why();
        names.push_back(package.name);
        files.insert(hash);
    }

    // The tables are in a package, too.
    std::ranges::copy_if(FilesIn(forServer), std::back_inserter(names), [&](const std::string& name) {
        // A file that content/ doesn't have gives an empty hash there, so it counts as different.
        // All of `forServer` is copied below, but only these names are answered.
        return name.starts_with("server/") && HashOfFile(forServer / name) != HashOfFile(mWritten / name);
    });
    if (names.empty() && ifNothingDiffers == IfNothingDiffers::Refuse)
        return Fail("Nothing was published, since nothing of it differs from content/. An empty folder withdraws what "
                    "was published before.");

    const std::string& folderForServer = *files.insert(HashOf(next)).first;
    if (const Result<> copied = CopyFiles(forServer, mPublished / folderForServer); !copied) return copied.Why();

    if (ifNothingDiffers == IfNothingDiffers::Refuse) {
        // By now the new files lie beside the former ones, so the room is measured at its
        // tightest. A failure here leaves the former manifest in force, and Publish deletes the
        // new files.
        if (const Result<> hasRoom = LeavesRoomForServer(mPublished); !hasRoom) return hasRoom.Why();
    }

    // With this all of it begins to hold.
    if (const Result<> written = WriteFile(mPublished / manifestFile, next.ToText()); !written) return written.Why();
    // Not earlier, since up to the line above the former manifest was in force and needed its
    // packages.
    RemoveAllBut(mPublished, files);
    return names;
}

} // namespace server
