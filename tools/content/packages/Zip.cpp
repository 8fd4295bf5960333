/*
 * Copies the entries into a temporary folder, evens out their times and rights there, and packs
 * them with zip. The order of entries, the time zone and the file attributes are settled too, so
 * that equal content gives an equal package.
 */
#include "content/packages/Zip.h"

#include "content/Process.h"

namespace content {

namespace fs = std::filesystem;

/// A zip file records each file's time and rights, so it gets copies that are all alike in these.
engine::Result<> Zip(const Entries& entries, const Path& zip) {
    const engine::TemporaryFolder copies;
    Words touch{"env", "-C", copies.Where(), "touch", "--date=2000-01-01T00:00Z", "--"};
    // Pictures and videos are stored as they are, since they are compressed already, and -X leaves
    // out extra attributes. zip writes local times, hence UTC.
    Words pack{"env", "-C", copies.Where(),         "TZ=UTC",     "zip", "-q9XD",
               "-nw", "-n", ".webp:.png:.jpg:.mp4", "package.zip"};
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

} // namespace content
