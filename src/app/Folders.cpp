/*
 * Answers where content lies and where the player's data goes, from paths set at build time, the
 * package list and the environment.
 */
#include "app/Folders.h"

#include "game/packages/PackageList.h"

#include <cstdlib>

namespace app {

using engine::Path;

Path ProjectFolder() {
    return PROJECT_FOLDER;
}

std::vector<Path> ContentFolders() {
    return {MADE_CONTENT_FOLDER, ProjectFolder() / "content"};
}

std::vector<std::string> PackedFolders() {
    std::vector<std::string> folders;
    for (const game::PackageFolder& package : game::kPackages) folders.emplace_back(package.contentPath);
    return folders;
}

// An empty variable counts as unset. With only HOME=/home/me the answer is
// /home/me/.local/share/lumis-loft.
Path PlayerFolder() {
    constexpr const char* kName = "lumis-loft";
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Path(data) / kName;
    if (const char* home = std::getenv("HOME"); home && *home) return Path(home) / ".local/share" / kName;
    return ProjectFolder() / "build/player";
}

} // namespace app
