#include "app/Folders.h"

#include <cstdlib>

namespace app {

using engine::Path;

Path ProjectFolder() {
    return PROJECT_FOLDER;
}

std::vector<Path> ContentFolders() {
    return {MADE_CONTENT_FOLDER, ProjectFolder() / "content"};
}

Path PlayerFolder() {
    constexpr const char* kName = "lumis-loft";
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return Path(data) / kName;
    if (const char* home = std::getenv("HOME"); home && *home) return Path(home) / ".local/share" / kName;
    return ProjectFolder() / "build/player";
}

} // namespace app
