#include "game/packages/ResourcesManager.h"

#include "engine/core/Problem.h"
#include "engine/render/Sprite.h"
#include "game/frame/DLogger.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/PackageList.h"

#include <algorithm>

namespace game::ResourcesManager {
namespace {

using detail::Filing;

constexpr Filing kTextFiling{"", {".csv", ".json", ".txt"}};

std::string WithoutExtension(std::string_view path) {
    return Path(path).replace_extension().string();
}

std::optional<std::string> FindBuiltIn(std::string_view path, const Filing& filing) {
    const std::string stem =
        fmt::format("{}{}", filing.hasBuiltInFolder ? kBuiltInFolder : "", ToContentPath(WithoutExtension(path)));
    for (const std::string_view extension : filing.extensions) {
        const std::string file = stem + std::string(extension);
        if (!extension.empty() && Assets::Get().Has(file)) return file;
    }
    return std::nullopt;
}

std::optional<std::string> FindFile(std::string_view path, Origin origin, const Filing& filing) {
    if (origin == Origin::BuiltIn) return FindBuiltIn(path, filing);
    const AssetBundleManager* packages = AssetBundleManager::Instance();
    return packages ? packages->Find(path) : std::nullopt;
}

} // namespace

std::optional<std::string> detail::FindAsset(std::string_view path, Origin origin, const Filing& filing) {
    std::optional<std::string> file = FindFile(path, origin, filing);
    const auto endsIt = [&](std::string_view extension) { return !extension.empty() && file->ends_with(extension); };
    if (!file || std::ranges::none_of(filing.extensions, endsIt)) return std::nullopt;
    if (filing.folder.empty() || !file->starts_with(filing.folder)) return file;
    return WithoutExtension(file->substr(filing.folder.size()));
}

void detail::LogMissing(std::string_view path) {
    DLogger::Error("ResourcesManager.GetAsset() : [{0}] 리소스 로딩 에러!", WithoutExtension(path));
}

std::optional<std::string> LoadText(std::string_view path, Origin origin) {
    const std::optional<std::string> file = FindFile(path, origin, kTextFiling);
    if (!file) return std::nullopt;
    Result<std::string> bytes = Assets::Get().Read(*file);
    if (bytes) return std::move(*bytes);
    Report({*file, 0, bytes.Reason()});
    return std::nullopt;
}

Asset<Sprite> GetBlockSprite(std::string_view name) {
    const Result<Asset<Sprite>> sprite = Assets::Get().TryLoad<Sprite>(name);
    return sprite ? *sprite : nullptr;
}

Asset<Sprite> GetBoardSprite(std::string_view name) {
    return GetBlockSprite(name);
}

Routine UnloadUnusedAssets() {
    // What was destroyed in this frame lets go of its assets only at the frame's end.
    co_await NextFrame();
    Assets::Get().ForgetUnused();
    co_await Frames(2);
}

Routine UnloadUnusedSceneAssets() {
    return UnloadUnusedAssets();
}

} // namespace game::ResourcesManager
