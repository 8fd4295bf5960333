/*
 * Reads, writes and clears the downloads and manifests that PatchManager keeps on the device. A
 * file counts as present by its name and size alone; IsIntact adds the hash, at the cost of
 * reading it whole. Loading a manifest marks its entries with that quick test, or throws an
 * outdated manifest away.
 */
#include "game/patch/DownloadCache.h"

#include "engine/core/Log.h"
#include "game/frame/LoginState.h"
#include "game/packages/ResourceUtils.h"

namespace game::DownloadCache {
namespace {

namespace fs = std::filesystem;
using ResourceUtils::ToCacheAssetsPath;

constexpr std::string_view kPackageFolder = "caches";
constexpr std::string_view kVideoFolder = "video";

void Delete(const Path& path) {
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

// The whole list is taken first, so callers may delete while they walk it. A missing folder gives
// an empty list.
std::vector<Path> PathsIn(const Path& folder) {
    std::error_code missing;
    return {fs::directory_iterator(folder, missing), fs::directory_iterator()};
}

bool HasSize(const Path& file, uint64_t size) {
    std::error_code missing;
    // A failed file_size returns the largest number there is, so the error is tested too, after
    // the call that sets it.
    return fs::file_size(file, missing) == size && !missing;
}

std::optional<BundleManifest> ReadKept(std::string_view name) {
    const Result<std::string> text = ReadFile(ToCacheAssetsPath(name));
    Result<BundleManifest> manifest = text ? BundleManifest::FromText(*text) : text.Why();
    return manifest ? std::optional(std::move(*manifest)) : std::nullopt;
}

} // namespace

std::optional<BundleManifest> LoadAssetManifestFromCache(const BundleManifest& builtIn) {
    std::optional<BundleManifest> manifest = ReadKept(kAssetManifest);
    if (!manifest) return std::nullopt;
    const bool isOlder = manifest->IsExpiration(builtIn.ToVersionCode());
    // The version names the folder, so an outdated version goes without touching its neighbours.
    if (isOlder) Delete(ToCacheAssetsPath(kPackageFolder) / manifest->mBundleVersion);
    if (isOlder || manifest->mContentHash != builtIn.mContentHash) {
        Delete(ToCacheAssetsPath(kAssetManifest));
        return std::nullopt;
    }
    // The mark comes from the disk as it is now, whatever the manifest was written with.
    for (BundleHash& entry : manifest->mBuildHash)
        entry.SetPlace(FindPackage(entry) ? AssetCacheType::Caching : AssetCacheType::CDN);
    return manifest;
}

std::optional<BundleManifest> LoadVideoManifestFromCache(uint64_t builtInVersionCode) {
    std::optional<BundleManifest> manifest = ReadKept(kVideoManifest);
    if (!manifest) return std::nullopt;
    if (manifest->IsExpiration(builtInVersionCode)) {
        Delete(ToCacheAssetsPath(kVideoFolder));
        Delete(ToCacheAssetsPath(kVideoManifest));
        return std::nullopt;
    }
    for (BundleHash& entry : manifest->mBuildHash)
        entry.SetPlace(HasSize(VideoFile(entry.name), entry.size) ? AssetCacheType::Caching : AssetCacheType::CDN);
    return manifest;
}

void WriteAssetCachedManifest(std::string_view name, std::string_view url, BundleManifest manifest) {
    if (!LoginState::Current().hasSession) return;
    if (!url.empty()) manifest.mDownloadUrl = url;
    const Path file = ToCacheAssetsPath(name);
    const std::string text = manifest.ToText();
    // An unchanged text isn't written again; a file that can't be read counts as different.
    if (const Result<std::string> old = ReadFile(file); old && *old == text) return;
    if (const Result<> written = WriteFile(file, text); !written) LogWarning("{}", written.Reason());
}

Path PackageFile(std::string_view version, const BundleHash& package) {
    return ToCacheAssetsPath(kPackageFolder) / version / fmt::format("{}-{}", package.name, package.hashCode);
}

std::optional<Path> FindPackage(const BundleHash& package) {
    for (const Path& version : PathsIn(ToCacheAssetsPath(kPackageFolder))) {
        // Each folder's name is tried as the version, so caches/7/ui-ab also serves version 8 if
        // the hash is still ab.
        Path file = PackageFile(version.filename().string(), package);
        if (HasSize(file, package.size)) return file;
    }
    return std::nullopt;
}

void KeepOnly(const BundleSet& packages, const BundleHash& open) {
    // A package that isn't found adds an empty path, which matches no file.
    std::set<Path> wanted{FindPackage(open).value_or(Path())};
    for (const auto& [name, package] : packages) {
        if (package.Place() != AssetCacheType::Built) wanted.insert(FindPackage(package).value_or(Path()));
    }
    for (const Path& folder : PathsIn(ToCacheAssetsPath(kPackageFolder))) {
        for (const Path& file : PathsIn(folder)) {
            // Partial files and second copies under another version go as well, as neither is in
            // the set.
            if (!wanted.contains(file)) Delete(file);
        }
        if (PathsIn(folder).empty()) Delete(folder);
    }
}

Path VideoFile(std::string_view name) {
    return ToCacheAssetsPath(kVideoFolder) / name;
}

bool IsIntact(const Path& file, const BundleHash& entry) {
    // The cheap test comes first and spares reading a file of the wrong length.
    if (!HasSize(file, entry.size)) return false;
    const Result<std::string> bytes = ReadFile(file);
    return bytes && HashCodeOf(*bytes) == entry.hashCode;
}

} // namespace game::DownloadCache
