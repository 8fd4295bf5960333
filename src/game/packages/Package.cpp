/*
 * Joins one or more archives into a single set of files. `OpenFolders` does the work for zips too,
 * and fills an index from lower-case paths to their real spelling. The index only supplies names:
 * whether a file is there, and which archive gives it, `HolderOf` asks the archives on each call.
 */
#include "game/packages/Package.h"

namespace game {

Result<std::shared_ptr<Package>> Package::OpenFile(const Path& file) {
    // The empty folder name takes in the whole zip.
    Result<std::shared_ptr<Package>> package = OpenFolders({&file, 1}, "");
    if (package && (*package)->mByLowerCase.empty()) return Fail("{} lists nothing.", file.string());
    return package;
}

Result<std::shared_ptr<Package>> Package::OpenFolders(std::span<const Path> roots, std::string_view folder) {
    auto package = std::make_shared<Package>();
    package->mFolder = folder;
    for (const Path& root : roots) {
        const Result<std::shared_ptr<const Archive>> archive = Archive::Open(root);
        if (!archive) return archive.Why();
        const Result<std::vector<std::string>> paths = (*archive)->List(folder);
        if (!paths) return paths.Why();
        // A later root overwrites the spelling of an earlier one, and its archive then goes to the
        // front, so the index and `HolderOf` prefer the same root.
        for (const std::string& path : *paths) package->mByLowerCase[ToLowerAscii(path)] = path;
        package->mArchives.insert(package->mArchives.begin(), *archive);
    }
    return package;
}

const Archive* Package::HolderOf(std::string_view path) const {
    // The archives hold whole roots, so without this a package for "tables/" would also answer for
    // "levels/".
    if (!path.starts_with(mFolder)) return nullptr;
    for (const auto& archive : mArchives) {
        if (archive->Has(path)) return archive.get();
    }
    return nullptr;
}

Result<std::string> Package::Read(std::string_view path) const {
    if (const Archive* archive = HolderOf(path)) return archive->Read(path);
    return Fail("there is no file {}.", path);
}

std::vector<std::string> Package::List(std::string_view folder) const {
    // The slash ends the folder's name, so that "sound" doesn't take in "sounds/".
    const std::string prefix =
        folder.empty() || folder.ends_with('/') ? std::string(folder) : std::string(folder) + '/';
    std::vector<std::string> paths;
    for (const auto& [lowerCase, path] : mByLowerCase) {
        // The index dates from the opening, so files that were removed since are sifted out.
        if (path.starts_with(prefix) && Has(path)) paths.push_back(path);
    }
    return paths;
}

std::optional<std::string> Package::Find(std::string_view path) const {
    // Asking the archives first finds a file that was added after the index was made, if it is
    // spelled exactly.
    if (Has(path)) return std::string(path);
    const auto found = mByLowerCase.find(ToLowerAscii(path));
    if (found == mByLowerCase.end() || !Has(found->second)) return std::nullopt;
    return found->second;
}

} // namespace game
