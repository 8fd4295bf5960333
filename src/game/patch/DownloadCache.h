#pragma once

#include "engine/core/Files.h"
#include "game/packages/BundleManifest.h"

/// What the patch keeps in the player's folder:
///
///     assetcached.txt, videocached.txt   the server's manifests, as last seen
///     caches/VERSION/NAME-HASH           downloaded packages
///     video/NAME                         downloaded videos
///
/// A file gets its name only when it is whole and has the right hash.
namespace game::DownloadCache {

constexpr std::string_view kAssetManifest = "assetcached.txt";
constexpr std::string_view kVideoManifest = "videocached.txt";

// Both read the kept manifest, with each entry marked by whether its file is there. One that is older than what ships
// with the game is deleted with its files.
/// One for other content is deleted too, but its folder may hold packages that are still wanted.
std::optional<BundleManifest> LoadAssetManifestFromCache(const BundleManifest& builtIn);
std::optional<BundleManifest> LoadVideoManifestFromCache(uint64_t builtInVersionCode);
/// Only with a session. An empty `url` leaves the manifest's own.
void WriteAssetCachedManifest(std::string_view name, std::string_view url, BundleManifest manifest);

/// Where a download for this version puts it.
Path PackageFile(std::string_view version, const BundleHash& package);
/// In the folder of any version; empty if it is in none.
std::optional<Path> FindPackage(const BundleHash& package);
/// Deletes all packages but those of this set and the one that is `open`, and the folders that it leaves empty.
void KeepOnly(const BundleSet& packages, const BundleHash& open);

Path VideoFile(std::string_view name);

/// Whether the file has the entry's size and hash.
bool IsIntact(const Path& file, const BundleHash& entry);

} // namespace game::DownloadCache
