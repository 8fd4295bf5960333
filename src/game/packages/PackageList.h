#pragma once

// Code and tables name content by its *package path*, "ui/prefabs/toast.prefab". The engine, and whoever edits the
// file, knows it by its *content path* below content/, "templates/ui/toast.prefab". This list joins the two.

#include <array>
#include <string>
#include <string_view>

namespace game {

struct PackageFolder {
    std::string_view name;
    std::string_view packagePath;
    std::string_view contentPath;
};

/// A file belongs to the first whose folder holds it.
inline constexpr std::array kPackages{
    PackageFolder{"tables", "tables/", "tables/"},
    PackageFolder{"fonts", "fonts/", "fonts/"},
    PackageFolder{"levels", "levels/", "levels/"},
    PackageFolder{"music", "sounds/bgm/", "sound/bgm/"},
    PackageFolder{"sounds", "sounds/", "sound/"},
    PackageFolder{"hill", "images/story/hill/", "images/story/hill/"},
    PackageFolder{"images", "images/", "images/"},
    PackageFolder{"subtitles", "subtitles/", "subtitles/"},
    PackageFolder{"uiprefabs", "ui/prefabs/", "templates/ui/"},
    PackageFolder{"uitextures", "UI/Textrure/", "textures/"},
    PackageFolder{"tiles", "tiles/prefabs/", "templates/tiles/"},
    PackageFolder{"effects", "effects/prefabs/", "templates/effects/"},
    PackageFolder{"boards", "boards/", "templates/boards/"},
    PackageFolder{"commons", "commons/", "templates/commons/"},
    PackageFolder{"characters", "characters/", "templates/characters/"},
    PackageFolder{"themes", "themes/", "templates/themes/"},
};

/// Each atlas travels as a package of its own, "art_lobby", but for those that the built-in windows need.
inline constexpr std::string_view kAtlasPackagePrefix = "art_";
inline constexpr std::array<std::string_view, 4> kBuiltInAtlases{"cover", "splash", "start", "ui"};
/// Those of the built-in table sound.csv, which are heard at the login and while packages are downloaded. They too are
/// in no package.
inline constexpr std::string_view kBuiltInMusic = "sound/bgm/calm.ogg";
inline constexpr std::array<std::string_view, 2> kBuiltInSounds{kBuiltInMusic, "sound/ui/click.ogg"};

/// What the stages before the first lobby need. In a browser the game begins with these packages, of which many players
/// don't need the fonts, and fetches the rest while those stages are played.
inline constexpr std::array<std::string_view, 24> kFirstPackages{
    "tables",     "fonts",         "levels",     "boards",       "tiles",         "themes",
    "uiprefabs",  "effects",       "characters", "sounds",       "hill",          "art_blocks",
    "art_items",  "art_blasts",    "art_lumi",   "art_goals",    "art_obstacles", "art_stage",
    "art_skills", "art_particles", "art_win",    "art_tutorial", "art_town_hill", "art_stage_windows"};
/// The last of those stages. The lobby that is due after it needs more.
inline constexpr int kLastFirstStage = 10003;
/// The first of the rest.
inline constexpr std::string_view kMusicPackage = "music";

/// All other content ships inside the app: shaders, scenes, and the widget kit in templates/common/
/// (not to be confused with the package "commons"). So does this folder, which holds what is needed before any
/// package is there, under the same content paths.
inline constexpr std::string_view kBuiltInFolder = "builtin/";

/// Null for a file that is in none of `kPackages`. It takes a content path, as does the next.
const PackageFolder* PackageOf(std::string_view contentPath);
/// Whether the file, or what is made from it, is in one of the packages.
bool IsInPackages(std::string_view contentPath);

/// A path in none of the folders above stays as it is.
std::string ToContentPath(std::string_view packagePath);

} // namespace game
