/*
 * Builds package paths for levels and subtitles, and device paths below the player's folder or the
 * first content folder. The latter ask the engine on each call, so they follow its present
 * options.
 */
#include "game/packages/ResourceUtils.h"

#include "engine/Engine.h"

#include <algorithm>

namespace game::ResourceUtils {
namespace {

Path Below(const Path& folder, std::string_view path) {
    // Joining an empty path would leave a slash at the end.
    return path.empty() ? folder : folder / path;
}

} // namespace

std::string GetLevelDataPath(std::string_view fileName) {
    return fmt::format("{}/{}", LEVEL_DIR, fileName);
}

std::string GetSubtitlesDataPath(std::string_view fileName) {
    return fmt::format("{}/{}", SUBTITLE_DIR, fileName);
}

Path ToCacheAssetsPath(std::string_view path) {
    // Downloaded lists name such files.
    const Path steps(path);
    // An absolute path would replace the folder when joined. ".." is compared with whole steps, so
    // "a/../b" is refused and "a..b" is not.
    if (steps.is_absolute() || std::find(steps.begin(), steps.end(), "..") != steps.end()) return {};
    return Below(Engine::Get().PlayerFolder(), path);
}

Path ToRootPath(std::string_view path) {
    const std::vector<Path>& folders = Engine::Get().Options().contentFolders;
    return Below(folders.empty() ? Path() : folders.front(), path);
}

Path ToStreamingAssetsPath(std::string_view path) {
    return ToRootPath(path);
}

} // namespace game::ResourceUtils
