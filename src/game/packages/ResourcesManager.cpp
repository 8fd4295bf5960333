/*
 * Turns the paths that code and tables use into the names under which `Assets` loads, and reads
 * texts. The origins part in `FindExactly`: packages are searched through `AssetBundleManager`,
 * built-in content in `Assets` itself. `FindAsset` tries the extensions of a kind on top of that
 * and cuts the result down to a name, while `LoadText` reads the bytes of the file it finds.
 */
#include "game/packages/ResourcesManager.h"

#include "engine/core/Problem.h"
#include "engine/render/Sprite.h"
#include "game/frame/DLogger.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/PackageList.h"

namespace game::ResourcesManager {
namespace {

using detail::Filing;

constexpr Filing kTextFiling{"", {".csv", ".json", ".txt"}};

std::string WithoutExtension(std::string_view path) {
    // Only the last extension goes, but whatever follows a dot counts as one, so a name with a dot
    // in it needs its extension.
    return Path(path).replace_extension().string();
}

std::optional<std::string> FindExactly(const std::string& path, Origin origin, const Filing& filing) {
    if (origin == Origin::Package) {
        const AssetBundleManager* packages = AssetBundleManager::Instance();
        // Before there is a manager, all package content counts as missing.
        return packages ? packages->Find(path) : std::nullopt;
    }
    // "ui/prefabs/toast.prefab" becomes "builtin/templates/ui/toast.prefab"; a sound gets no such
    // prefix.
    std::string file = std::string(filing.hasBuiltInFolder ? kBuiltInFolder : "") + ToContentPath(path);
    return Assets::Get().Has(file) ? std::optional(std::move(file)) : std::nullopt;
}

/// The content path of the first of the kind's extensions that there is a file for.
std::optional<std::string> FindWithAnyExtension(std::string_view path, Origin origin, const Filing& filing) {
    // A given extension is dropped and not preferred: for a texture, "a.png" finds "a.webp" if
    // there is one.
    const std::string stem = WithoutExtension(path);
    for (const std::string_view extension : filing.extensions) {
        // A kind with fewer than three extensions leaves the rest empty. Going on would look for
        // the bare stem.
        if (extension.empty()) break;
        if (std::optional<std::string> file = FindExactly(stem + std::string(extension), origin, filing)) return file;
    }
    return std::nullopt;
}

} // namespace

std::optional<std::string> detail::FindAsset(std::string_view path, Origin origin, const Filing& filing) {
    std::optional<std::string> file = FindWithAnyExtension(path, origin, filing);
    if (!file) return std::nullopt;
    // "templates/tiles/block_red.prefab" becomes "tiles/block_red". A path below "builtin/"
    // doesn't begin with the kind's folder, so it stays whole, extension included.
    if (filing.folder.empty() || !file->starts_with(filing.folder)) return file;
    return WithoutExtension(file->substr(filing.folder.size()));
}

void detail::LogMissing(std::string_view path) {
    // "Error in loading the resource!"
    DLogger::Error("ResourcesManager.GetAsset() : [{0}] 리소스 로딩 에러!", WithoutExtension(path));
}

std::optional<std::string> LoadText(std::string_view path, Origin origin) {
    std::optional<std::string> file = FindExactly(std::string(path), origin, kTextFiling);
    if (!file && origin == Origin::BuiltIn) file = FindWithAnyExtension(path, origin, kTextFiling);
    if (!file) return std::nullopt;
    Result<std::string> bytes = Assets::Get().Read(*file);
    if (bytes) return std::move(*bytes);
    // A file that was found but can't be read is reported; a missing one is not. The caller gets
    // no value for either.
    Report({*file, 0, bytes.Reason()});
    return std::nullopt;
}

Asset<Sprite> GetBlockSprite(std::string_view name) {
    // A failure becomes null without a report here, so callers may ask for names that might not
    // exist.
    const Result<Asset<Sprite>> sprite = Assets::Get().TryLoad<Sprite>(name);
    return sprite ? *sprite : nullptr;
}

Asset<Sprite> GetBoardSprite(std::string_view name) {
    return GetBlockSprite(name);
}

Routine UnloadUnusedAssets() {
    // What was destroyed in this frame lets go of its assets only at the frame's end.
    co_await NextFrame();
    // This has to come after the wait, or assets of objects destroyed in this frame would still
    // count as held.
    Assets::Get().ForgetUnused();
    co_await Frames(2);
}

Routine UnloadUnusedSceneAssets() {
    return UnloadUnusedAssets();
}

} // namespace game::ResourcesManager
