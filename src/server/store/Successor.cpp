/*
 * Swaps a database file for its successor by renames, in steps that can be taken up again after a
 * stop. PutSuccessorInPlace brings the new file to the disk, lays down the marker and leaves the
 * rest to CompleteSuccession. The marker decides: without it the successor is thrown away, with it
 * the former file goes to old/ and the successor takes its place.
 */
#include "server/store/Successor.h"

#include <fcntl.h>
#include <unistd.h>

namespace server {
namespace {

/// The successor's folder has this once all is on the disk.
constexpr std::string_view kFinished = "finished";

bool IsThere(const Path& path) {
    std::error_code hidden;
    return std::filesystem::exists(path, hidden);
}

/// The database goes there after its log, so a folder that has only that is found again.
Result<Path> OldFolderFor(const Path& file) {
    Path folder;
    int number = 0;
    // If old/1 has the database and old/2 no more than its log, the answer is old/2.
    do folder = file.parent_path() / "old" / std::to_string(++number);
    while (IsThere(folder / file.filename()));
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) return Fail("{} can't be made: {}.", folder.string(), error.message());
    return folder;
}

Result<> Move(const Path& from, const Path& to) {
    std::error_code error;
    std::filesystem::rename(from, to, error);
    if (error) return Fail("{} can't be moved to {}: {}.", from.string(), to.string(), error.message());
    return {};
}

Result<> WaitForDisk(const Path& file) {
    const int descriptor = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    // A descriptor of -1 makes fsync fail too, so one check covers both calls. errno is read
    // before close can change it.
    const int error = fsync(descriptor) == 0 ? 0 : errno;
    close(descriptor);
    if (error != 0) return Fail("{} can't be written: {}.", file.string(), std::generic_category().message(error));
    return {};
}

} // namespace

Path SuccessorOf(const Path& file) {
    return file.parent_path() / "successor" / file.filename();
}

Result<Path> PutSuccessorInPlace(const Path& file) {
    const Path successor = SuccessorOf(file);
    // CompleteSuccession looks for this folder once more and gets the same one, as nothing is
    // moved there in between.
    Result<Path> old = OldFolderFor(file);
    if (!old) return old;
    // The marker vouches for the contents, so they must be on the disk before it exists.
    if (const Result<> written = WaitForDisk(successor); !written) return written.Why();
    if (const Result<> finished = WriteFile(successor.parent_path() / kFinished, ""); !finished) return finished.Why();
    if (const Result<> replaced = CompleteSuccession(file); !replaced) return replaced.Why();
    return old;
}

Result<> CompleteSuccession(const Path& file) {
    const Path successor = SuccessorOf(file);
    const Path folder = successor.parent_path();
    if (IsThere(folder / kFinished) && IsThere(successor)) {
        const Result<Path> old = OldFolderFor(file);
        if (!old) return old.Why();
        // SQLite finds a log by its name, and would take it for the successor's.
        for (const std::string_view part : {"-wal", "-shm", ""}) {
            const Path former = fmt::format("{}{}", file.string(), part);
            // What went to old/ before a stop is no longer here, and the rest goes on without it.
            if (!IsThere(former)) continue;
            if (Result<> moved = Move(former, *old / former.filename()); !moved) return moved;
        }
        if (Result<> moved = Move(successor, file); !moved) return moved;
    }
    std::error_code leftForNextTime;
    std::filesystem::remove_all(folder, leftForNextTime);
    return {};
}

} // namespace server
