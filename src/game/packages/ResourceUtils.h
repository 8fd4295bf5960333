#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

namespace game::ResourceUtils {

// The folders of package paths.
inline constexpr std::string_view LEVEL_DIR = "levels";
inline constexpr std::string_view SUBTITLE_DIR = "subtitles";
inline constexpr std::string_view BUILT_ASSETS_DIR = "assetbundles";
inline constexpr std::string_view TILE_PREFABS = "tiles/prefabs";
inline constexpr std::string_view BUILT_VIDEO_DIR = "videoclips";

std::string GetLevelDataPath(std::string_view fileName);
std::string GetSubtitlesDataPath(std::string_view fileName);

// Folders of the device. Each gives the folder itself for an empty path.

/// Writable, and kept across runs and updates. Empty for a path that would lead out of it.
Path ToCacheAssetsPath(std::string_view path);
/// The installed game; read-only.
Path ToRootPath(std::string_view path);
/// The files that ship inside the installed game, such as "assetbundles/tables".
Path ToStreamingAssetsPath(std::string_view path);

} // namespace game::ResourceUtils
