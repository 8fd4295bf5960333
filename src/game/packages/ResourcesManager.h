#pragma once

#include "engine/core/Assets.h"
#include "engine/core/Routine.h"
#include "game/frame/Game.h"

namespace engine {
class AudioClip;
class Font;
class Material;
class Prefab;
class Shader;
class Texture;
struct Sprite;
} // namespace engine

namespace game {

/// Built-in content is there from the first frame; that of the packages can be patched.
enum class Origin { Package, BuiltIn };

/// For the `bundle` column of a table.
constexpr Origin OriginOf(bool bundle) {
    return bundle ? Origin::Package : Origin::BuiltIn;
}

/// Loads by the package paths that code and tables use (see PackageList.h):
///
///     ResourcesManager::LoadCache<Prefab>("tiles/prefabs/block_red.prefab", Origin::Package)
///     ResourcesManager::LoadCache<AudioClip>("sounds/ui/click.ogg", OriginOf(row->bundleLoad))
///
/// The extension may be left out, and in the packages letter case doesn't count.
/// What is missing is null. What is there but can't be loaded is null too, and reported.
namespace ResourcesManager {
namespace detail {

/// How the engine files one kind of asset.
struct Filing {
    std::string_view folder; ///< Left out of the asset's name, as is the extension. None: the name is the path.
    std::array<std::string_view, 3> extensions;
    /// False for what the content tool makes, of which there is one set for both origins.
    bool hasBuiltInFolder = true;
};

template <class T> inline constexpr std::nullptr_t kFiling = nullptr;
template <> inline constexpr Filing kFiling<Prefab>{"templates/", {".prefab"}};
template <> inline constexpr Filing kFiling<Texture>{"", {".webp", ".png", ".jpg"}};
template <> inline constexpr Filing kFiling<AudioClip>{"sound/", {".ogg"}, false};
template <> inline constexpr Filing kFiling<Font>{"fonts/", {".otf"}, false};

/// The names of these are unique in the whole game, so of a path only its last part counts.
template <class T>
inline constexpr bool kIsKnownByName = std::same_as<T, Sprite> || std::same_as<T, Material> || std::same_as<T, Shader>;

/// The name under which `Assets` loads it.
std::optional<std::string> FindAsset(std::string_view path, Origin origin, const Filing& filing);
void LogMissing(std::string_view path);

} // namespace detail

template <class T> Asset<T> Load(std::string_view path, Origin origin) {
    if constexpr (detail::kIsKnownByName<T>) {
        const Result<Asset<T>> asset = Assets::Get().TryLoad<T>(Path(path).stem().string());
        return asset ? *asset : nullptr;
    } else {
        const std::optional<std::string> name = detail::FindAsset(path, origin, detail::kFiling<T>);
        return name ? Assets::Get().Load<T>(*name) : nullptr;
    }
}

/// The same, but a missing built-in asset is logged: the game counts on those.
template <class T> Asset<T> LoadCache(std::string_view path, Origin origin) {
    Asset<T> asset = Load<T>(path, origin);
    if (!asset && origin == Origin::BuiltIn) detail::LogMissing(path);
    return asset;
}

template <class T> Asset<T> LoadBundle(std::string_view path) {
    return Load<T>(path, Origin::Package);
}

template <class T> Asset<T> LoadResource(std::string_view path) {
    return Load<T>(path, Origin::BuiltIn);
}

/// The bytes of a file, which in the packages needs its extension. Never cached, so that a reload shows each edit.
std::optional<std::string> LoadText(std::string_view path, Origin origin);

// By the sprite's exact name.
Asset<Sprite> GetBlockSprite(std::string_view name);
Asset<Sprite> GetBoardSprite(std::string_view name);

/// Lets go of all that nobody holds, over three frames. For the ends of scenes and stages.
Routine UnloadUnusedAssets();
Routine UnloadUnusedSceneAssets();

} // namespace ResourcesManager
} // namespace game
