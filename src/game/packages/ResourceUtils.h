#pragma once

#include "engine/core/Files.h"
#include "game/frame/Game.h"

namespace game::ResourceUtils {

// The folders of package paths.
inline constexpr std::string_view ROOT_DIR = "Assets";
inline constexpr std::string_view DATA_DIR = "Datas";
inline constexpr std::string_view ROOT_DATA_DIR = "Assets/Datas";
inline constexpr std::string_view RESOURCES_DIR = "Resources";
inline constexpr std::string_view SCENE_DIR = "scenes";
inline constexpr std::string_view LEVEL_DIR = "levels";
inline constexpr std::string_view IMAGE_DIR = "images";
inline constexpr std::string_view SOUND_DIR = "sounds";
inline constexpr std::string_view SPRITE_DIR = "sprites";
inline constexpr std::string_view TABLE_DIR = "tables";
inline constexpr std::string_view FONT_DIR = "fonts";
inline constexpr std::string_view COMMON_DIR = "commons";
inline constexpr std::string_view VIDEO_DIR = "video";
inline constexpr std::string_view TEXTURE_DIR = "texture";
inline constexpr std::string_view SUBTITLE_DIR = "subtitles";
inline constexpr std::string_view CHARACTER_DIR = "characters";
inline constexpr std::string_view THEME_DIR = "themes";
inline constexpr std::string_view BOARD_DIR = "boards";
inline constexpr std::string_view BUILT_ASSETS_DIR = "assetbundles";
inline constexpr std::string_view UI_UPDATE_ATLAS_DIR = "ui/updated_atlas";
inline constexpr std::string_view UI_PREFABS_DIR = "ui/prefabs";
inline constexpr std::string_view UI_PREFABS_STAGE_DIR = "ui/prefabs/stage";
inline constexpr std::string_view UI_COLLECT_DIR = "ui/prefabs/storage";
inline constexpr std::string_view BUILDING_PREFABS_DIR = "themes/world/building";
inline constexpr std::string_view PIM_PREFABS_DIR = "ui/prefabs/world/pim";
inline constexpr std::string_view CHARACTER_STORY_DIR = "ui/prefabs/characters/story";
inline constexpr std::string_view ALRAM_BOSS_DIR = "ui/prefabs/characters/boss_warning";
inline constexpr std::string_view EFFECT_PREFABS_DIR = "effects/prefabs";
inline constexpr std::string_view TILE_DIR = "tiles";
inline constexpr std::string_view TILE_PREFABS = "tiles/prefabs";
inline constexpr std::string_view TILE_IMAGE = "tiles/sprites";
inline constexpr std::string_view BUILT_VIDEO_DIR = "videoclips";

std::string GetTableDataPath(std::string_view fileName);
std::string GetLevelDataPath(std::string_view fileName);
std::string GetSubtitlesDataPath(std::string_view fileName);

// Folders of the device. Each gives the folder itself for an empty path.

/// Writable, and kept across runs and updates. Empty for a path that would lead out of it.
Path ToCacheAssetsPath(std::string_view path);
/// The installed game; read-only.
Path ToRootPath(std::string_view path);
/// The files that ship inside the installed game, such as "assetbundles/tables".
Path ToStreamingAssetsPath(std::string_view path);
Path ToDataPath(std::string_view path);
Path ToResPath(std::string_view path);
Path GetSimulatorResPath(std::string_view fileName);

inline Path GetDataPath() {
    return ToDataPath("");
}

inline Path GetResPath() {
    return ToResPath("");
}

} // namespace game::ResourceUtils
