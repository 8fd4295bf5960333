/*
 * Turns package paths into content paths and tells which content is in packages, by matching the
 * beginning of a path against `kPackages`. The first match counts, so a narrower folder must stand
 * before the one around it.
 */
#include "game/packages/PackageList.h"

#include "engine/core/Text.h"

namespace game {

const PackageFolder* PackageOf(std::string_view contentPath) {
    const auto holds = [&](const PackageFolder& package) { return contentPath.starts_with(package.contentPath); };
    // "sound/bgm/a.ogg" fits both "music" and "sounds", and goes to "music" because that stands
    // first.
    const auto first = std::ranges::find_if(kPackages, holds);
    return first == kPackages.end() ? nullptr : &*first;
}

bool IsInPackages(std::string_view contentPath) {
    constexpr std::string_view kAtlases = "art/";
    if (contentPath.starts_with(kAtlases)) {
        const std::string_view name = contentPath.substr(kAtlases.size());
        // Atlases aren't in `kPackages`, so the name decides: "art/ui/a.png" gives "ui", which is
        // built in.
        return std::ranges::count(kBuiltInAtlases, name.substr(0, name.find('/'))) == 0;
    }
    return PackageOf(contentPath) != nullptr;
}

std::string ToContentPath(std::string_view packagePath) {
    for (const PackageFolder& folder : kPackages) {
        const size_t length = folder.packagePath.size();
        // Only the folder is replaced, and the rest keeps its letter case: "ui/textrure/Icon.png"
        // becomes "textures/Icon.png".
        if (engine::EqualIgnoringCase(packagePath.substr(0, length), folder.packagePath)) {
            return std::string(folder.contentPath).append(packagePath.substr(length));
        }
    }
    // What the package "tiles" holds beside its templates lies below them.
    constexpr std::string_view kTiles = "tiles/";
    if (engine::EqualIgnoringCase(packagePath.substr(0, kTiles.size()), kTiles))
        return std::string("templates/tiles/").append(packagePath.substr(kTiles.size()));
    return std::string(packagePath);
}

} // namespace game
