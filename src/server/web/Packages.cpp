#include "server/web/Packages.h"

#include "engine/core/Text.h"

// In the folder of published files, a package is named by its hash, and a manifest by the hash of the built-in
// manifest that it was made over.

namespace server {
namespace {

namespace fs = std::filesystem;

Result<BundleManifest> ReadManifest(const Path& file) {
    const Result<std::string> text = ReadFile(file);
    return text ? BundleManifest::FromText(*text) : text.Why();
}

std::string NameOver(const BundleManifest& builtIn) {
    return HashCodeOf(builtIn.ToText()) + ".txt";
}

/// "0.1.0" is followed by "0.1.0.1", and that by "0.1.0.2". A number has three digits.
std::string VersionAfter(const BundleManifest& manifest) {
    const std::vector<std::string_view> numbers = Split(manifest.mBundleVersion, '.');
    const bool hasFourth = numbers.size() > 3;
    const int fourth = hasFourth ? ParseNumber<int>(numbers.back()).value_or(0) : 0;
    const size_t end = hasFourth ? manifest.mBundleVersion.rfind('.') : std::string::npos;
    return fmt::format("{}.{}", manifest.mBundleVersion.substr(0, end), std::min(fourth + 1, 999));
}

/// Null if the file holds no manifest.
std::shared_ptr<const Packages::Offer> Renewed(std::shared_ptr<const Packages::Offer>& last, const Path& file) {
    Result<std::string> text = ReadFile(file);
    // Times and sizes may be the same after a quick second publishing; its bytes are not.
    if (text && last && last->text == *text) return last;
    Result<BundleManifest> manifest = text ? BundleManifest::FromText(*text) : text.Why();
    if (!manifest) return nullptr;
    std::string nameOver = NameOver(*manifest);
    last = std::make_shared<Packages::Offer>(std::move(*text), std::move(*manifest), std::move(nameOver));
    return last;
}

void RemoveAllBut(const Path& folder, const std::set<std::string>& names) {
    std::error_code onlyTakesRoom;
    for (const fs::directory_entry& file : fs::directory_iterator(folder, onlyTakesRoom)) {
        if (!names.contains(file.path().filename())) fs::remove(file, onlyTakesRoom);
    }
}

} // namespace

std::shared_ptr<const Packages::Offer> Packages::Present() const {
    std::shared_ptr<const Offer> builtIn = Renewed(mLastBuiltIn, mBuiltIn / BundleManifest::kFileName);
    if (!builtIn || mPublished.empty()) return builtIn;
    const std::shared_ptr<const Offer> published = Renewed(mLastPublished, mPublished / builtIn->nameOver);
    return published ? published : builtIn;
}

Path Packages::FileOf(const BundleHash& package) const {
    std::error_code missing;
    const bool isPublished = !mPublished.empty() && fs::exists(mPublished / package.hashCode, missing);
    return isPublished ? mPublished / package.hashCode : mBuiltIn / package.name;
}

Result<std::vector<std::string>> Packages::Publish(const Path& builtFolder) const {
    const Result<BundleManifest> builtIn = ReadManifest(mBuiltIn / BundleManifest::kFileName);
    if (!builtIn) return builtIn.Why();
    const Result<BundleManifest> built = ReadManifest(builtFolder / BundleManifest::kFileName);
    if (!built) return built.Why();

    BundleManifest next = *builtIn;
    const std::shared_ptr<const Offer> present = Present();
    next.mBundleVersion = VersionAfter(present ? present->manifest : *builtIn);
    std::vector<std::string> names;
    std::set<std::string> files{NameOver(*builtIn)};
    for (const BundleHash& package : built->mBuildHash) {
        const auto old = std::ranges::find(next.mBuildHash, package.name, &BundleHash::name);
        if (old != next.mBuildHash.end() && old->hashCode == package.hashCode) continue;
        if (old != next.mBuildHash.end()) {
            --next.mBundleCount;
            next.mBundleVolume -= old->size;
            next.mBuildHash.erase(old);
        }

        const Result<std::string> bytes = ReadFile(builtFolder / package.name);
        if (!bytes) return bytes.Why();
        next.Add(package.name, *bytes);
        const std::string& hash = next.mBuildHash.back().hashCode;
        if (const Result<> written = WriteFile(mPublished / hash, *bytes); !written) return written.Why();
        names.push_back(package.name);
        files.insert(hash);
    }

    if (const Result<> written = WriteFile(mPublished / NameOver(*builtIn), next.ToText()); !written)
        return written.Why();
    RemoveAllBut(mPublished, files);
    return names;
}

} // namespace server
