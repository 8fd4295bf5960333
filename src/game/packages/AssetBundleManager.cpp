/*
 * Keeps the open packages in `mAssetBundles` and mounts them in `Assets`, so that content can be
 * loaded from them. Built-in packages come from zips or content folders, depending on `mForm`;
 * `Register` also takes a package that is already open. The order of the list is the order of
 * search: an earlier package wins. Each change of the list unmounts everything first and mounts
 * what remains afterwards, so the two stay in step.
 */
#include "game/packages/AssetBundleManager.h"

#include "engine/core/Log.h"
#include "engine/text/Font.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/Package.h"
#include "game/packages/PackageList.h"
#include "game/packages/ResourceUtils.h"

#include <algorithm>
#include <ranges>

namespace game {
namespace {

/// Null for a package that the game doesn't ship.
Result<std::shared_ptr<Package>> OpenBuiltIn(std::string_view name, PackageForm form) {
    if (form == PackageForm::Zips) {
        const Path file = ResourceUtils::ToStreamingAssetsPath(ResourceUtils::BUILT_ASSETS_DIR) / name;
        std::error_code missing;
        // An error in the lookup counts as not there, and nothing is thrown.
        return std::filesystem::exists(file, missing) ? Package::OpenFile(file) : nullptr;
    }
    const auto known = std::ranges::find(kPackages, name, &PackageFolder::name);
    if (known == kPackages.end()) return nullptr;
    return Package::OpenFolders(Engine::Get().Options().contentFolders, known->contentPath);
}

} // namespace

AssetBundleManager::~AssetBundleManager() {
    UnmountAll();
}

std::optional<BundleManifest> AssetBundleManager::LoadManifestFromFile(std::string_view folder) {
    const Path files = ResourceUtils::ToStreamingAssetsPath(folder);
    const Result<std::string> text = ReadFile(files / BundleManifest::kFileName);
    Result<BundleManifest> manifest = text ? BundleManifest::FromText(*text) : text.Why();
    if (!manifest) return std::nullopt;
    for (BundleHash& entry : manifest->mBuildHash) {
        std::error_code missing;
        // Only the size is compared, not the hash: a file of 480 bytes for an entry of 500 becomes
        // `CDN`. `missing` is tested last because `file_size` sets it.
        const bool isHere = std::filesystem::file_size(files / entry.name, missing) == entry.size && !missing;
        entry.SetPlace(isHere ? AssetCacheType::Built : AssetCacheType::CDN);
    }
    return std::move(*manifest);
}

void AssetBundleManager::LoadAllBuiltIn() {
    for (const PackageFolder& package : kPackages) LoadFileAssetBundle(package.name);
    if (mForm == PackageForm::Folders) return;
    // Names that the loop above has opened are skipped by `IsOpen`; the others go behind them in
    // the search order.
    if (const std::optional<BundleManifest> manifest = LoadManifestFromFile(ResourceUtils::BUILT_ASSETS_DIR)) {
        for (const BundleHash& entry : manifest->mBuildHash) LoadFileAssetBundle(entry.name);
    }
}

void AssetBundleManager::LoadFileAssetBundle(std::string_view bundleName) {
    if (IsOpen(bundleName)) return;
    // There are three outcomes: a failure is logged, null passes silently, and a package is
    // registered.
    const Result<std::shared_ptr<Package>> package = OpenBuiltIn(bundleName, mForm);
    if (!package) LogError("The package \"{}\" is broken: {}", bundleName, package.Reason());
    else if (*package) Register(bundleName, *package);
}

void AssetBundleManager::Register(std::string_view bundleName, std::shared_ptr<const Package> package) {
    // Must come before the erase: `UnmountAll` goes through the list and would miss a package
    // already taken out.
    UnmountAll();
    // What was loaded from a former one is read anew. Fonts may come in the midst of a stage, which keeps all else.
    if (std::erase_if(mAssetBundles, [&](const OpenPackage& open) { return open.name == bundleName; }) > 0) {
        if (bundleName == "fonts") Assets::Get().Forget<Font>();
        else Assets::Get().Forget();
    }
    // Goes to the end, even in place of a former one: with A and B open, a new A is asked after B.
    mAssetBundles.push_back({std::string(bundleName), std::move(package)});
    MountAll();
}

void AssetBundleManager::Release() {
    UnmountAll();
    std::erase_if(mAssetBundles, [](const OpenPackage& open) { return open.name != "fonts"; });
    MountAll();
    Assets::Get().Forget();
    ++mReleaseCount;
}

bool AssetBundleManager::IsOpen(std::string_view bundleName) const {
    return std::ranges::find(mAssetBundles, bundleName, &OpenPackage::name) != mAssetBundles.end();
}

std::optional<std::string> AssetBundleManager::Find(std::string_view path) const {
    const std::string contentPath = ToContentPath(path);
    for (const OpenPackage& open : mAssetBundles) {
        if (std::optional<std::string> found = open.package->Find(contentPath)) return found;
    }
    return std::nullopt;
}

// With A and B in the list, B is mounted first and A last, so `Assets` asks A first, just as
// `Find` does.
void AssetBundleManager::MountAll() {
    // `Assets` asks first whom it got last.
    for (const OpenPackage& open : mAssetBundles | std::views::reverse) Assets::Get().Mount(open.package);
}

void AssetBundleManager::UnmountAll() {
    for (const OpenPackage& open : mAssetBundles) Assets::Get().Unmount(*open.package);
}

} // namespace game
