/*
 * Finds content files in a stack of sources and keeps what was loaded from them, by type and name.
 * Reading asks the sources in order and takes the first that has the path. `Fetch` is the way to
 * loaded assets: it remembers failures as well as successes, so a broken asset isn't tried again
 * until its entry is dropped by `Mount` or one of the `Forget` functions.
 */
#include "engine/core/Assets.h"

#include "engine/core/Problem.h"

#include <algorithm>
#include <utility>

namespace engine {
namespace {

bool StaysInside(std::string_view path) {
    // Whole steps are compared: "a/../b" is refused, but "a/..b" is a plain name.
    const std::vector<std::string_view> steps = Split(path, '/');
    return !path.starts_with('/') && std::ranges::find(steps, "..") == steps.end();
}

} // namespace

bool FolderSource::Shows(std::string_view path) const {
    return StaysInside(path) &&
           std::ranges::none_of(mLeftOut, [path](const std::string& folder) { return path.starts_with(folder); });
}

bool FolderSource::Has(std::string_view path) const {
    // With an error code a path that can't be examined counts as missing instead of throwing.
    std::error_code ignored;
    return Shows(path) && std::filesystem::is_regular_file(mFolder / path, ignored);
}

Result<std::string> FolderSource::Read(std::string_view path) const {
    if (!Shows(path)) return Fail("{} lies outside the content.", path);
    return ReadFile(mFolder / path);
}

std::vector<std::string> FolderSource::List(std::string_view folder) const {
    std::vector<std::string> paths;
    if (!StaysInside(folder)) return paths;
    std::error_code ignored;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(mFolder / folder, ignored)) {
        // Relative to the root and not to `folder`, so that `Read` takes the path as it is.
        std::string path = entry.path().lexically_relative(mFolder).generic_string();
        if (entry.is_regular_file(ignored) && Shows(path)) paths.push_back(std::move(path));
    }
    return paths;
}

void Assets::Mount(std::shared_ptr<const AssetSource> source) {
    // The newest goes to the front, where `SourceOf` looks first.
    mSources.insert(mSources.begin(), std::move(source));
    // What was missing may be there now.
    for (auto& [type, entries] : mLoaded) std::erase_if(entries, [](const auto& named) { return !named.second.asset; });
}

void Assets::Unmount(const AssetSource& source) {
    // Assets already loaded from this source stay.
    std::erase_if(mSources, [&](const auto& mounted) { return mounted.get() == &source; });
}

const AssetSource* Assets::SourceOf(std::string_view path) const {
    const auto found = std::ranges::find_if(mSources, [path](const auto& source) { return source->Has(path); });
    return found == mSources.end() ? nullptr : found->get();
}

bool Assets::Has(std::string_view path) const {
    return SourceOf(path) != nullptr;
}

Result<std::string> Assets::Read(std::string_view path) const {
    if (const AssetSource* source = SourceOf(path)) return source->Read(path);
    return Fail("there is no file {}.", path);
}

std::vector<std::string> Assets::List(std::string_view folder, std::string_view ending) const {
    std::vector<std::string> paths;
    for (const auto& source : mSources) {
        for (std::string& path : source->List(folder)) {
            if (path.ends_with(ending)) paths.push_back(std::move(path));
        }
    }
    std::ranges::sort(paths);
    // Two sources may list the same path. `std::unique` sees only neighbours, hence the sort
    // before it.
    paths.erase(std::unique(paths.begin(), paths.end()), paths.end());
    return paths;
}

Assets::Entry& Assets::Fetch(std::type_index type, std::string_view name, Loader load) {
    TextMap<Entry>& entries = mLoaded[type];
    if (const auto found = entries.find(name); found != entries.end()) return found->second;
    // This stands while it loads, and is what an asset gets that asks for itself.
    entries.emplace(name, Entry{nullptr, Fail("{} needs itself.", name)});
    // Loading may come back here for other assets. If A needs B and B needs A, the inner request
    // for A finds the entry above and fails instead of recursing forever.
    Entry loaded = load(*this, name);
    // Looked up afresh, as the loader had the whole `Assets` in hand and may have changed the
    // maps.
    return mLoaded[type][std::string(name)] = std::move(loaded);
}

void Assets::ReportOnce(Entry& entry, std::string_view name) {
    if (!std::exchange(entry.reported, true)) Report({std::string(name), 0, entry.failure.reason});
}

void Assets::Forget() {
    // Failures go too, so they are tried and reported anew.
    mLoaded.clear();
}

void Assets::Forget(std::type_index type) {
    mLoaded.erase(type);
}

void Assets::ForgetUnused() {
    // One asset may be the last holder of another.
    for (size_t forgotten = 1; forgotten > 0;) {
        forgotten = 0;
        for (auto& [type, entries] : mLoaded) {
            // A count of 1 is our own entry. Failed ones have 0 and stay, so they aren't reported
            // twice.
            forgotten += std::erase_if(entries, [](const auto& named) { return named.second.asset.use_count() == 1; });
        }
    }
}

} // namespace engine
