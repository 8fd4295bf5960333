/*
 * Reads, checks, writes and merges lists of packages or videos. `FromText` parses JSON and then
 * refuses unfit versions, names and hashes, while `Add` builds a list up file by file for `ToText`
 * to write. Several manifests are folded into one `BundleSet`: the two `Checksum` methods decide
 * whose entry stands for a name. `ChangeCacheHash` replaces entries but adds none, so it has an
 * effect only on a set that they have filled.
 */
#include "game/packages/BundleManifest.h"

#include "engine/core/Describe.h"
#include "engine/core/Digest.h"
#include "engine/core/Json.h"
#include "game/frame/PlainFileName.h"

#include <fmt/ranges.h>

namespace game {
namespace {

// `CheckPaths` and `HashCodeOf` share this, so a hash that `Add` makes has the length that
// `FromText` asks for.
constexpr size_t kHashBytes = 16;

// An empty text passes as well, so a caller that needs some length has to test for it.
bool HoldsOnly(std::string_view text, std::string_view letters) {
    return text.find_first_not_of(letters) == std::string_view::npos;
}

Result<> CheckPaths(const BundleManifest& manifest) {
    // ".." is made of dots alone and passes the letter test, hence the test for a plain file name
    // beside it.
    if (!IsPlainFileName(manifest.mBundleVersion) || !HoldsOnly(manifest.mBundleVersion, "0123456789."))
        return Fail("the manifest's version is not digits and dots.");
    for (const BundleHash& entry : manifest.mBuildHash) {
        if (!IsPlainFileName(entry.name)) return Fail("a name in the manifest is no plain file name.");
        // Hashes are compared as text, so they need one spelling: upper-case digits are refused.
        if (entry.hashCode.size() != 2 * kHashBytes || !HoldsOnly(entry.hashCode, "0123456789abcdef"))
            return Fail("the hash of {} is not 32 hex digits.", entry.name);
    }
    return {};
}

template <class IsBetter> void Merge(std::span<const BundleHash> entries, BundleSet& set, IsBetter isBetter) {
    for (const BundleHash& entry : entries) {
        const BundleHash* present = set.Find(entry.name);
        // The whole entry is copied, with its place. When `isBetter` says no, as for two equal
        // versions, the one that came first stays, so the order in which manifests are merged
        // counts.
        if (!present || isBetter(entry, *present)) set[entry.name] = entry;
    }
}

} // namespace

DESCRIBE(BundleHash) {
    FIELD(name);
    FIELD(hashCode);
    FIELD(version);
    FIELD(size);
    FIELD(cache);
    FIELD(loaded);
}

DESCRIBE(BundleManifest) {
    FIELD(mBundleVersion);
    FIELD(mBundleCount);
    FIELD(mBundleVolume);
    FIELD(mDownloadUrl);
    FIELD(mBuildHash);
    FIELD(mContentHash);
}

// `loaded` follows from the place. Setting `cache` by hand would let the two disagree.
void BundleHash::SetPlace(AssetCacheType place) {
    cache = static_cast<uint8_t>(place);
    loaded = place != AssetCacheType::CDN;
}

// Each part fills three decimal places, so the order holds for parts up to 999: "1.10.0" gives
// 1010000000, above the 1009005000 of "1.9.5". A missing fourth part or one that is no number
// counts as 0, and a fifth is ignored.
uint64_t VersionCodeOf(std::string_view version) {
    const std::vector<std::string_view> parts = Split(version, '.');
    if (parts.size() < 3) return 0;
    const auto part = [&](size_t index) {
        return index < parts.size() ? ParseNumber<uint32_t>(parts[index]).value_or(0) : 0;
    };
    return ParseNumber<uint64_t>(fmt::format("{:03}{:03}{:03}{:03}", part(0), part(1), part(2), part(3))).value_or(0);
}

Result<BundleManifest> BundleManifest::FromText(std::string_view text) {
    Result<BundleManifest> manifest = FromJson<BundleManifest>(text, kFileName);
    if (!manifest) return manifest;
    if (const Result<> checked = CheckPaths(*manifest); !checked) return checked.Why();
    return manifest;
}

std::string BundleManifest::ToText() const {
    // Names, hashes and addresses hold no white space, so all that there is belongs to the layout.
    std::string text = ToJson(*this);
    std::erase_if(text, [](char letter) { return letter == ' ' || letter == '\n'; });
    return text;
}

// The count and the volume are kept in step with the list here, so entries should come in through
// this. A new entry counts as not on the device until `SetPlace` says otherwise.
void BundleManifest::Add(std::string name, std::string_view bytes) {
    mBuildHash.push_back({.name = std::move(name), .hashCode = HashCodeOf(bytes), .size = bytes.size()});
    ++mBundleCount;
    mBundleVolume += bytes.size();
}

void BundleManifest::ChecksumHash(BundleSet& set) const {
    Merge(mBuildHash, set,
          [](const BundleHash& ours, const BundleHash& present) { return ours.hashCode != present.hashCode; });
}

void BundleManifest::ChecksumVersion(BundleSet& set) const {
    Merge(mBuildHash, set,
          [](const BundleHash& ours, const BundleHash& present) { return ours.version > present.version; });
}

void BundleManifest::ChangeCacheHash(BundleSet& set) const {
    for (const BundleHash& entry : mBuildHash) {
        BundleHash* present = set.Find(entry.name);
        // Equal hashes mean the same bytes, so the swap changes where the file is found and not
        // what it holds. Without that test an outdated file on the device would stand for the new
        // one.
        if (entry.loaded && present && present->hashCode == entry.hashCode) *present = entry;
    }
}

// The hash is neither compared nor copied, so a caller that cares whether both mean the same bytes
// must compare it. On false, `copyBundle` is unchanged.
bool BundleManifest::CopyBundleHashFromName(BundleHash& copyBundle) const {
    const auto own = std::ranges::find(mBuildHash, copyBundle.name, &BundleHash::name);
    if (own == mBuildHash.end() || !own->loaded) return false;
    copyBundle.cache = own->cache;
    copyBundle.version = own->version;
    copyBundle.size = own->size;
    copyBundle.loaded = own->loaded;
    return true;
}

std::string HashCodeOf(std::string_view bytes) {
    const Digest digest = DigestOf(bytes);
    // The two-digit format applies to each byte and keeps its leading zero: the bytes 10 and 255
    // give "0aff".
    return fmt::format("{:02x}", fmt::join(std::span(digest).first(kHashBytes), ""));
}

} // namespace game
