/*
 * Sorts the game's files into packages, zips each one and writes manifests that list the results.
 * `BuildPackages` gathers the entries of each package first, lets `Make` run the zip jobs, and
 * then reads the finished zips for the manifest, with a hash of the sources beside them.
 * `BuildVideoManifest` writes the same kind of list for the videos, without that hash.
 */
#include "content/packages/PackageStep.h"

#include "content/Make.h"
#include "content/packages/Zip.h"
#include "engine/core/Problem.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/PackageList.h"
#include "game/video/MoviePlayerManager.h"

namespace content {
namespace {

namespace fs = std::filesystem;

/// The one file that ships as it was written, from a folder whose other files are made.
constexpr std::string_view kFontRoles = "fonts/roles.txt";

bool IsForUs(const Path& file) {
    return file.filename().native().starts_with('.') || file.extension() == ".md";
}

Entries EntriesOf(const game::PackageFolder& package, const Path& sources, const Path& made) {
    // Chosen for the folder as a whole: once it exists below `made`, nothing in it is taken from
    // the sources, apart from the font roles below.
    const Path& root = fs::is_directory(made / package.contentPath) ? made : sources;
    Entries entries;
    for (const Path& file : FilesBelow(root / package.contentPath)) {
        const std::string name = file.lexically_relative(root).generic_string();
        // Compares addresses, so `package` must be the element of `game::kPackages` itself and not
        // a copy. Where folders lie within each other, this gives a file to one package alone.
        if (!IsForUs(file) && game::PackageOf(name) == &package) entries[name] = file;
    }
    for (const std::string_view sound : game::kBuiltInSounds) entries.erase(std::string(sound));
    // A content path of "fonts" matches the start of "fonts/roles.txt".
    const bool holdsRoles = kFontRoles.starts_with(package.contentPath) && fs::exists(sources / kFontRoles);
    if (holdsRoles) entries[std::string(kFontRoles)] = sources / kFontRoles;
    return entries;
}

/// By the packages' names. An atlas is its files "NAME.atlas", "NAME.webp", "NAME.2.webp" ...
std::map<std::string, Entries> AllPackages(const Path& sources, const Path& made) {
    std::map<std::string, Entries> packages;
    for (const game::PackageFolder& package : game::kPackages) {
        if (Entries entries = EntriesOf(package, sources, made); !entries.empty())
            packages[std::string(package.name)] = std::move(entries);
    }
    for (const Path& file : FilesBelow(made / "art")) {
        const std::string name = file.filename();
        // "town.2.webp" and "town.atlas" both give "town". A name that starts with a dot gives an
        // empty one and is left out.
        const std::string atlas = name.substr(0, name.find('.'));
        if (!atlas.empty() && std::ranges::count(game::kBuiltInAtlases, atlas) == 0)
            packages[std::string(game::kAtlasPackagePrefix) + atlas]["art/" + name] = file;
    }
    return packages;
}

/// Of what games are made from, and not of the packages: another Debian may give those other bytes.
std::string ContentHash(const Path& sources) {
    std::string hashes = APP_VERSION;
    for (const Path& file : FilesBelow(sources)) {
        // The name goes in beside the bytes, so moving or renaming a file changes the hash, too.
        const std::string name = file.lexically_relative(sources).generic_string();
        if (IsForUs(file) || name.starts_with("server/") || name.starts_with("site/")) continue;
        const auto bytes = engine::ReadFile(file);
        if (!bytes) engine::Report({file.string(), 0, bytes.Reason()});
        else hashes += fmt::format("\n{} {}", game::HashCodeOf(*bytes), name);
    }
    return game::HashCodeOf(hashes);
}

void WriteManifest(std::span<const Path> files, const Path& folder, std::string contentHash = "") {
    game::BundleManifest manifest{.mBundleVersion = APP_VERSION, .mContentHash = std::move(contentHash)};
    for (const Path& file : files) {
        if (const auto bytes = engine::ReadFile(file)) manifest.Add(file.filename(), *bytes);
    }
    const Path file = folder / game::BundleManifest::kFileName;
    // An unchanged manifest isn't written again, which leaves the file's time as it was.
    if (const auto old = engine::ReadFile(file); old && *old == manifest.ToText()) return;
    if (const auto written = engine::WriteFile(file, manifest.ToText()); !written)
        engine::Report({file.string(), 0, written.Reason()});
}

} // namespace

void BuildPackages(const Path& sources, const Path& made, const Path& output) {
    std::vector<Job> jobs;
    std::vector<Path> zips;
    for (const auto& [package, entries] : AllPackages(sources, made)) {
        // `zip` is a copy, since `zips` may move its elements as it grows, and the job runs later.
        const auto pack = [entries, zip = zips.emplace_back(output / package)] {
            if (const auto zipped = Zip(entries, zip); !zipped) engine::Report({zip.string(), 0, zipped.Reason()});
            return std::vector{zip};
        };
        Job& job = jobs.emplace_back(Job{package, {}, pack});
        for (const auto& [name, file] : entries) job.sources.push_back(file);
    }
    // The manifest is written last, and this keeps it from counting as left over.
    jobs.push_back({"manifest", {}, [&] { return std::vector{output / game::BundleManifest::kFileName}; }});
    Make(output, jobs);
    WriteManifest(zips, output, ContentHash(sources));
}

void BuildVideoManifest(const Path& output) {
    std::vector<Path> videos = FilesBelow(output, ".mp4");
    // The constant's own folder is dropped, as the opening is looked for directly in `output`.
    std::erase(videos, output / Path(game::MoviePlayerManager::kOpening).filename());
    WriteManifest(videos, output);
}

} // namespace content
