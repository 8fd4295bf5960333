/*
 * Works out the program's folders from where its executable lies, and lists the content that is
 * packed. The order in `ContentFolders` matters to the rest: `PackedFolders` searches the first,
 * the made one, and `ProjectFolder` goes up from the last, the written one.
 */
#include "game/packages/Folders.h"

#include "engine/core/Assets.h"
#include "game/packages/PackageList.h"

#include <cstdlib>

namespace game {

Path ProgramFolder() {
    std::error_code unknown;
    // With an error code, a link that can't be read gives an empty path instead of an exception.
    return std::filesystem::read_symlink("/proc/self/exe", unknown).parent_path();
}

std::vector<Path> ContentFolders() {
    std::error_code missing;
    const Path data = ProgramFolder() / "data";
    // This follows the links in data/, which is what lets `ProjectFolder` reach the checkout.
    return {std::filesystem::weakly_canonical(data / "made", missing),
            std::filesystem::weakly_canonical(data / "written", missing)};
}

Path ProjectFolder() {
    return ContentFolders().back().parent_path();
}

std::vector<std::string> PackedFolders() {
    std::vector<std::string> folders;
    for (const PackageFolder& package : kPackages) {
        // Sounds are listed one by one below, because the built-in ones among them are in no
        // package.
        if (!package.contentPath.starts_with("sound/")) folders.emplace_back(package.contentPath);
    }
    for (std::string& sound : FolderSource(ContentFolders().front()).List("sound/")) {
        if (std::ranges::count(kBuiltInSounds, sound) == 0) folders.push_back(std::move(sound));
    }
    std::error_code missing;
    for (const auto& file : std::filesystem::directory_iterator(ContentFolders().front() / "assetbundles", missing)) {
        const std::string package = file.path().filename();
        // "art_town" becomes "art/town.", and the dot keeps that from being the beginning of
        // "art/town_hill.".
        if (package.starts_with(kAtlasPackagePrefix))
            folders.push_back(fmt::format("art/{}.", package.substr(kAtlasPackagePrefix.size())));
    }
    return folders;
}

Path PlayerFolder() {
    constexpr const char* kName = "lumis-loft";
    // A variable that is set but empty counts as not set.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Path(data) / kName;
    if (const char* home = std::getenv("HOME"); home && *home) return Path(home) / ".local/share" / kName;
    return ProgramFolder() / "player";
}

} // namespace game
