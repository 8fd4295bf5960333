/*
 * Reads and writes whole files through the system's own calls, and makes scratch folders. A write
 * goes to a new file beside the old one, is synced, takes the old name by a rename, and then the
 * folder is synced; this order keeps a half-written file from standing under the real name.
 */
#include "engine/core/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <cerrno>
#include <cstdlib>
#include <cstring>

namespace engine {
namespace {

struct OpenFile {
    // Negative if open failed; then there is nothing to close.
    int descriptor;

    ~OpenFile() {
        if (descriptor >= 0) close(descriptor);
    }
};

// Reads errno, so call it before anything else that may change it.
Failure SystemFailure(std::string_view verb, const Path& path) {
    return Fail("can't {} {}: {}", verb, path.string(), std::strerror(errno));
}

bool WriteAll(int descriptor, std::string_view bytes) {
    // The system may take fewer bytes than offered, and the loop goes on with the rest. A call
    // that a signal broke off is tried again.
    while (!bytes.empty()) {
        const ssize_t written = write(descriptor, bytes.data(), bytes.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) bytes.remove_prefix(static_cast<size_t>(written));
    }
    return true;
}

/// Until its folder is on the disk, a power cut can take a rename back.
bool SyncFolderOf(const Path& path) {
    const Path name = path.has_parent_path() ? path.parent_path() : ".";
    const OpenFile folder{open(name.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)};
    // Some file systems can't sync a folder, and say so by EINVAL.
    return folder.descriptor >= 0 && (fsync(folder.descriptor) == 0 || errno == EINVAL);
}

} // namespace

Result<std::string> ReadFile(const Path& path) {
    const OpenFile file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    if (file.descriptor < 0) return SystemFailure("read", path);

    std::string bytes;
    // The size is just a hint that saves reallocations; the loop reads until the end, whatever the
    // size was.
    if (struct stat status{}; fstat(file.descriptor, &status) == 0) bytes.reserve(status.st_size);
    std::array<char, 65536> chunk;
    while (const ssize_t count = read(file.descriptor, chunk.data(), chunk.size())) {
        if (count < 0 && errno != EINTR) return SystemFailure("read", path);
        if (count > 0) bytes.append(chunk.data(), static_cast<size_t>(count));
    }
    return bytes;
}

Result<> WriteFile(const Path& path, std::string_view bytes, Readers readers) {
    std::error_code error;
    // A device or a pipe, such as /dev/null, is written to and never replaced.
    if (std::filesystem::is_other(path, error)) {
        const OpenFile device{open(path.c_str(), O_WRONLY | O_CLOEXEC)};
        if (device.descriptor < 0 || !WriteAll(device.descriptor, bytes)) return SystemFailure("write", path);
        return {};
    }
    // The question above may leave an error for a path that doesn't exist yet, and without a
    // parent folder nothing would overwrite it.
    error.clear();
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), error);
    if (error) return Fail("can't write {}: {}", path.string(), error.message());

    // In the same folder, because a rename can't cross file systems. Process 42 writes "a.json" by
    // way of "a.json.42.new".
    const Path fresh = fmt::format("{}.{}.new", path.string(), getpid());
    unlink(fresh.c_str()); // A leftover would keep its old rights.
    const mode_t rights = readers == Readers::OwnerOnly ? 0600 : 0666;
    const OpenFile file{open(fresh.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, rights)};
    // The bytes must be on the disk before the rename, or a power cut could leave the new name
    // with missing content.
    const bool written = file.descriptor >= 0 && WriteAll(file.descriptor, bytes) && fsync(file.descriptor) == 0;
    if (written && rename(fresh.c_str(), path.c_str()) == 0 && SyncFolderOf(path)) return {};

    // Built before unlink, which may set errno anew.
    Failure failure = SystemFailure("write", path);
    unlink(fresh.c_str());
    return failure;
}

TemporaryFolder::TemporaryFolder() {
    // mkdtemp writes the name it chose over the X's, so it needs a string of our own.
    std::string pattern = std::filesystem::temp_directory_path() / "scratch-XXXXXX";
    const char* made = mkdtemp(pattern.data());
    ASSERT(made);
    mPath = made;
}

TemporaryFolder::~TemporaryFolder() {
    // Takes an error code because a destructor must not throw.
    std::error_code ignored;
    std::filesystem::remove_all(mPath, ignored);
}

} // namespace engine
