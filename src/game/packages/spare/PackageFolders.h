/*
 * Names folders by text constants and joins file names to some of them. The constants are plain
 * text without a root; the functions that return a Path go through ToRootPath, while
 * GetTableDataPath gives a relative string. The joining functions that return a Path give the
 * folder itself for an empty name.
 */
#pragma once

// Folders of packages and of the device that nothing reads from so far.

#include "game/packages/ResourceUtils.h"

namespace game::ResourceUtils {

inline constexpr std::string_view ROOT_DIR = "Assets";
inline constexpr std::string_view DATA_DIR = "Datas";
// Spelled out rather than joined from ROOT_DIR and DATA_DIR, so a change to either must be
// repeated here.
inline constexpr std::string_view ROOT_DATA_DIR = "Assets/Datas";
inline constexpr std::string_view RESOURCES_DIR = "Resources";
inline constexpr std::string_view SCENE_DIR = "scenes";
inline constexpr std::string_view IMAGE_DIR = "images";
inline constexpr std::string_view SOUND_DIR = "sounds";
inline constexpr std::string_view SPRITE_DIR = "sprites";
inline constexpr std::string_view TABLE_DIR = "tables";
inline constexpr std::string_view FONT_DIR = "fonts";
inline constexpr std::string_view COMMON_DIR = "commons";
inline constexpr std::string_view VIDEO_DIR = "video";
inline constexpr std::string_view TEXTURE_DIR = "texture";
inline constexpr std::string_view CHARACTER_DIR = "characters";
inline constexpr std::string_view THEME_DIR = "themes";
inline constexpr std::string_view BOARD_DIR = "boards";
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
inline constexpr std::string_view TILE_IMAGE = "tiles/sprites";

// Nothing is put before the folder: "a.txt" gives "tables/a.txt", and an empty name gives
// "tables/".
inline std::string GetTableDataPath(std::string_view fileName) {
    return fmt::format("{}/{}", TABLE_DIR, fileName);
}

// In the installed game; read-only.

inline Path GetDataPath() {
    return ToRootPath(DATA_DIR);
}

inline Path ToDataPath(std::string_view path) {
    // Joining an empty path with / would leave a separator at the end, so the bare folder is
    // returned instead.
    return path.empty() ? GetDataPath() : GetDataPath() / path;
}

inline Path GetResPath() {
    return ToRootPath(RESOURCES_DIR);
}

inline Path ToResPath(std::string_view path) {
    return path.empty() ? GetResPath() : GetResPath() / path;
}

inline Path GetSimulatorResPath(std::string_view fileName) {
    const Path folder = ToRootPath("Editor/Resources/Simulator");
    // An empty name asks for the folder itself, as in ToDataPath and ToResPath.
    return fileName.empty() ? folder : folder / fileName;
}

} // namespace game::ResourceUtils
