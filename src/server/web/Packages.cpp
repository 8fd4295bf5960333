#include "server/web/Packages.h"

#include "engine/core/Text.h"

// In the folder of published files, a package is named by its hash, and a manifest by the hash of the built-in
// manifest that it was made over. A folder with files for the server has the hash of the manifest that it came with.

namespace server {
namespace {

namespace fs = std::filesystem;

Result<BundleManifest> ReadManifest(const Path& file) {
    const Result<std::string> text = ReadFile(file);
    return text ? BundleManifest::FromText(*text) : text.Why();
}

std::string HashOf(const BundleManifest& manifest) {
    return HashCodeOf(manifest.ToText());
}

std::string NameOver(std::string_view hashOfBuiltIn) {
    return fmt::format("{}.txt", hashOfBuiltIn);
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
    std::string hash = HashOf(*manifest);
    last = std::make_shared<Packages::Offer>(std::move(*text), std::move(*manifest), std::move(hash));
    return last;
}

void RemoveAllBut(const Path& folder, const std::set<std::string>& names) {
    std::error_code onlyTakesRoom;
    for (const fs::directory_entry& file : fs::directory_iterator(folder, onlyTakesRoom)) {
        if (!names.contains(file.path().filename())) fs::remove_all(file, onlyTakesRoom);
    }
}

/// `to` then holds nothing else. Answers their names, sorted.
Result<std::vector<std::string>> CopyFiles(const Path& from, const Path& to) {
    std::vector<std::string> names;
    std::error_code missing;
    fs::remove_all(to, missing);
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(from, missing)) {
        if (!file.is_regular_file()) continue;
        const Result<std::string> bytes = ReadFile(file);
        if (!bytes) return bytes.Why();
        const Path name = file.path().lexically_relative(from);
        if (const Result<> written = WriteFile(to / name, *bytes); !written) return written.Why();
        names.push_back(name);
    }
    std::ranges::sort(names);
    return names;
}

} // namespace

std::shared_ptr<const Packages::Offer> Packages::Present() const {
    std::shared_ptr<const Offer> builtIn = Renewed(mLastBuiltIn, mBuiltIn / BundleManifest::kFileName);
    if (!builtIn || mPublished.empty()) return builtIn;
    const std::shared_ptr<const Offer> published = Renewed(mLastPublished, mPublished / NameOver(builtIn->hash));
    return published ? published : builtIn;
}

Path Packages::FileOf(const BundleHash& package) const {
    std::error_code missing;
    const bool isPublished = !mPublished.empty() && fs::exists(mPublished / package.hashCode, missing);
    return isPublished ? mPublished / package.hashCode : mBuiltIn / package.name;
}

std::vector<Path> Packages::WithPublished(std::vector<Path> contentFolders) const {
    const std::shared_ptr<const Offer> present = Present();
    if (present && !mPublished.empty()) contentFolders.push_back(mPublished / present->hash);
    return contentFolders;
}

Result<> Packages::LeaveNote() const {
    return WriteFile(mNote, mBuiltIn.native());
}

Result<> Packages::CompareWithNote(const BundleManifest& builtIn) const {
    const Result<std::string> folder = ReadFile(mNote);
    if (!folder)
        return Fail("No server has run with the data in {}. Start yours first, or name its folder with --data.",
                    mNote.parent_path().string());
    const Result<BundleManifest> theirs = ReadManifest(Path(*folder) / BundleManifest::kFileName);
    if (!theirs) return Fail("The packages of the server can't be read; start it anew: {}", theirs.Reason());
    if (HashOf(*theirs) == HashOf(builtIn)) return {};
    return Fail("The server in {} was built from another state of content/, so its players would get nothing. Publish "
                "from that state, or update the server first.",
                *folder);
}

Result<std::vector<std::string>> Packages::Publish(const Path& builtFolder, const Path& forServer) const {
    const Result<BundleManifest> builtIn = ReadManifest(mBuiltIn / BundleManifest::kFileName);
    if (!builtIn) return builtIn.Why();
    if (const Result<> same = CompareWithNote(*builtIn); !same) return same.Why();
    const Result<BundleManifest> built = ReadManifest(builtFolder / BundleManifest::kFileName);
    if (!built) return built.Why();

    BundleManifest next = *builtIn;
    const std::shared_ptr<const Offer> present = Present();
    next.mBundleVersion = VersionAfter(present ? present->manifest : *builtIn);
    std::vector<std::string> names;
    std::set<std::string> files{NameOver(HashOf(*builtIn))};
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

    const std::string& folderForServer = *files.insert(HashOf(next)).first;
    const Result<std::vector<std::string>> copied = CopyFiles(forServer, mPublished / folderForServer);
    if (!copied) return copied.Why();
    // The tables are in a package, too.
    std::ranges::copy_if(*copied, std::back_inserter(names),
                         [](const auto& name) { return name.starts_with("server/"); });

    // With this all of it begins to hold.
    if (const Result<> written = WriteFile(mPublished / NameOver(HashOf(*builtIn)), next.ToText()); !written)
        return written.Why();
    RemoveAllBut(mPublished, files);
    return names;
}

} // namespace server
