#include "game/packages/PackageList.h"

#include "engine/core/Text.h"

namespace game {

std::string ToContentPath(std::string_view packagePath) {
    for (const PackageFolder& folder : kPackages) {
        const size_t length = folder.packagePath.size();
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
