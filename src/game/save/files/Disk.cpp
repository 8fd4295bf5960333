/*
 * Carries out the save's file calls in one real folder and turns errors into a `Failure` that
 * names the file alone. `Write` makes the folder first if it is missing, while `List` and `Remove`
 * take a missing one as nothing to do. Writing and renaming sync nothing of the files themselves:
 * the caller orders that through `SyncFile` and `SyncFolder`.
 */
#include "game/save/files/Disk.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>

namespace game {
namespace {

/// Names only the file. The folder's name is the device's secret, and failures are logged and uploaded.
Failure Failed(std::string_view verb, std::string_view name, int error = errno) {
    // Unless a caller passes a number, `error` is errno as it stood at the call, so nothing that
    // may change errno can come between the failing call and this one.
    return Fail("can't {} {}: {}", verb, name, std::generic_category().message(error));
}

Result<> Sync(const Path& path, std::string_view name) {
    const int descriptor = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (descriptor < 0) return Failed("open", name);
    // Kept before `close`, which may set errno itself.
    const int error = fsync(descriptor) == 0 ? 0 : errno;
    close(descriptor);
    // Some file systems can't sync at all, and say so with EINVAL.
    if (error != 0 && error != EINVAL) return Failed("sync", name, error);
    return {};
}

/// With all that is missing above it, each so that it outlasts a power cut.
Result<> MakeFolder(const Path& folder) {
    std::error_code error;
    if (std::filesystem::is_directory(folder, error)) return {};
    const Path parent = folder.parent_path();
    // For "/a/b/c" with only "/a" there, this makes "/a/b" first. The root is its own parent,
    // which ends the recursion.
    if (Result<> made = parent == folder ? Result<>() : MakeFolder(parent); !made) return made;
    std::filesystem::create_directory(folder, error);
    if (error) return Failed("make", "the save's folder", error.value());
    // A new folder's name is stored in its parent, so it is the parent that must be synced.
    return Sync(parent, "the save's folder");
}

class FolderOnDisk : public Disk {
public:
    explicit FolderOnDisk(Path folder) : mFolder(std::move(folder)) {}

    Result<std::vector<std::string>> List() override {
        std::vector<std::string> names;
        std::error_code error;
        std::filesystem::directory_iterator entry(mFolder, error);
        // A failing `increment` sets `error`, which ends the loop and is reported below.
        for (; !error && entry != std::filesystem::directory_iterator(); entry.increment(error))
            names.push_back(entry->path().filename());
        if (error && error != std::errc::no_such_file_or_directory)
            return Failed("list", "the save's folder", error.value());
        return names;
    }

    Result<std::string> Read(std::string_view name) override {
        Result<std::string> bytes = ReadFile(mFolder / name);
        if (!bytes) return Fail("can't read {}", name);
        return bytes;
    }

    Result<> Write(std::string_view name, std::string_view bytes) override {
        if (Result<> made = MakeFolder(mFolder); !made) return made;
        std::FILE* file = std::fopen((mFolder / name).c_str(), "wbe");
        if (!file) return Failed("write", name);
        const bool isWhole = std::fwrite(bytes.data(), 1, bytes.size(), file) == bytes.size();
        // Buffered bytes may reach the disk only in `fclose`, so it can fail after a full
        // `fwrite`. It stands first so that the file is closed after a short write too.
        if (std::fclose(file) != 0 || !isWhole) return Failed("write", name);
        return {};
    }

    Result<> SyncFile(std::string_view name) override { return Sync(mFolder / name, name); }

    Result<> Rename(std::string_view from, std::string_view to) override {
        if (std::rename((mFolder / from).c_str(), (mFolder / to).c_str()) != 0) return Failed("rename", from);
        return {};
    }

    Result<> Remove(std::string_view name) override {
        if (unlink((mFolder / name).c_str()) != 0 && errno != ENOENT) return Failed("remove", name);
        return {};
    }

    Result<> SyncFolder() override { return Sync(mFolder, "the save's folder"); }

private:
    Path mFolder;
};

} // namespace

std::shared_ptr<Disk> RealDisk(const Path& folder) {
    std::error_code ignored;
    // Being absolute, the path stays the same if the working directory changes, and `MakeFolder`
    // can climb it to the root.
    return std::make_shared<FolderOnDisk>(std::filesystem::absolute(folder, ignored));
}

} // namespace game
