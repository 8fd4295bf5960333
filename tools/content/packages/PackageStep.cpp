#include "content/packages/PackageStep.h"

#include "content/Make.h"
#include "content/Process.h"
#include "engine/core/Problem.h"
#include "game/packages/PackageList.h"

#include <map>

namespace content {
namespace {

namespace fs = std::filesystem;

/// Each file under its content path.
using Entries = std::map<std::string, Path>;

/// The one file that ships as it was written, from a folder whose other files are made.
constexpr std::string_view kFontRoles = "fonts/roles.txt";

Entries EntriesOf(const game::PackageFolder& package, const Path& sources, const Path& made) {
    const Path& root = fs::is_directory(made / package.contentPath) ? made : sources;
    Entries entries;
    for (const Path& file : FilesBelow(root / package.contentPath)) {
        const bool isForUs = file.filename().native().starts_with('.') || file.extension() == ".md";
        if (!isForUs) entries[file.lexically_relative(root).generic_string()] = file;
    }
    const bool holdsRoles = kFontRoles.starts_with(package.contentPath) && fs::exists(sources / kFontRoles);
    if (holdsRoles) entries[std::string(kFontRoles)] = sources / kFontRoles;
    return entries;
}

/// A zip file records each file's time and rights, so it gets copies that are all alike in these.
engine::Result<> Zip(const Entries& entries, const Path& zip) {
    const engine::TemporaryFolder copies;
    Words touch{"env", "-C", copies.Where(), "touch", "--date=2000-01-01T00:00Z", "--"};
    Words pack{"env", "-C", copies.Where(),        "TZ=UTC",     "zip", "-q9XD",
               "-nw", "-n", ".png:.jpg:.ogg:.mp4", "package.zip"};
    for (const auto& [name, file] : entries) {
        std::error_code error;
        fs::create_directories((copies / name).parent_path(), error);
        if (!error) fs::copy_file(file, copies / name, error);
        if (!error) fs::permissions(copies / name, fs::perms{0644}, error);
        if (error) return engine::Fail("{} can't be copied: {}", file.string(), error.message());
        touch.push_back(name);
        pack.push_back(name);
    }
    for (const Words& command : {touch, pack}) {
        if (const auto ran = RunProgram(command); !ran) return ran.Why();
    }
    const auto bytes = engine::ReadFile(copies / "package.zip");
    return bytes ? engine::WriteFile(zip, *bytes) : bytes.Why();
}

} // namespace

void BuildPackages(const Path& sources, const Path& made, const Path& output) {
    std::vector<Job> jobs;
    for (const game::PackageFolder& package : game::kPackages) {
        const Entries entries = EntriesOf(package, sources, made);
        if (entries.empty()) continue;
        const auto pack = [entries, zip = output / package.name] {
            if (const auto zipped = Zip(entries, zip); !zipped) engine::Report({zip.string(), 0, zipped.Reason()});
            return std::vector{zip};
        };
        Job& job = jobs.emplace_back(Job{std::string(package.name), {}, pack});
        for (const auto& [name, file] : entries) job.sources.push_back(file);
    }
    Make(output, jobs);
}

} // namespace content
