#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// Where a package or a video lies on the device.
enum class AssetCacheType : uint8_t { CDN, Built, Caching };

/// One package or video.
struct BundleHash {
    std::string name;
    /// As `HashCodeOf` gives it. It is a package's version.
    std::string hashCode;
    uint32_t version = 0; ///< A video's.
    uint64_t size = 0;    ///< Bytes.
    uint8_t cache = 0;    ///< An `AssetCacheType`.
    bool loaded = false;  ///< It is on the device.

    AssetCacheType Place() const { return AssetCacheType{cache}; }
    void SetPlace(AssetCacheType place);

    DESCRIBED(BundleHash);
};

/// A set of packages or of videos, by name, as it comes out of several manifests.
using BundleSet = OrderedMap<std::string, BundleHash>;

/// "1.2.3" gives 1002003000, so that a later version has the greater code. With fewer than three numbers, 0.
uint64_t VersionCodeOf(std::string_view version);

/// One version of a set: the file "version.txt" beside its packages or videos.
struct BundleManifest {
    std::string mBundleVersion;
    int mBundleCount = 0;
    uint64_t mBundleVolume = 0;
    /// Set only in the device's copy of the server's manifest.
    std::string mDownloadUrl;
    std::vector<BundleHash> mBuildHash;
    /// Of the content/ that its packages fit, also of those that were published later. Videos fit any.
    std::string mContentHash;

    static constexpr std::string_view kFileName = "version.txt";

    /// Names and the version become paths, so it refuses any that could lead out of their folder.
    static Result<BundleManifest> FromText(std::string_view text);
    std::string ToText() const;

    /// Lists a file with these bytes.
    void Add(std::string name, std::string_view bytes);

    uint64_t ToVersionCode() const { return VersionCodeOf(mBundleVersion); }
    bool IsExpiration(uint64_t newCode) const { return ToVersionCode() < newCode; }

    /// Adds its entries; where the set has one of that name with another hash, takes its place.
    void ChecksumHash(BundleSet& set) const;
    /// The same, where the set's has a lower version.
    void ChecksumVersion(BundleSet& set) const;
    /// Where one of its entries is on the device and the set names the same file, that one counts.
    void ChangeCacheHash(BundleSet& set) const;
    /// Gives `copyBundle` the place, version and size of its own entry of that name; false if that file isn't there.
    bool CopyBundleHashFromName(BundleHash& copyBundle) const;

    DESCRIBED(BundleManifest);
};

/// The first 16 bytes of their SHA-256, in lower-case hex.
std::string HashCodeOf(std::string_view bytes);

} // namespace game
