/*
 * Reads files out of zips and folders by mounting each in PhysicsFS under a number of its own.
 * `Open` hands out a shared archive and notes it in `gOpen`; when its last owner lets go, the
 * destructor unmounts it. PhysicsFS starts with the first open archive and ends with the last.
 */
#include "game/packages/Archive.h"

#include <physfs.h>

#include <map>

namespace game {
namespace {

// Bytes of a path within the archive; 1024 itself still passes. It also bounds `List`'s descent,
// as every level makes the path longer.
constexpr size_t kLongestPath = 1024;

/// PhysicsFS runs for as long as an archive is open.
std::map<std::string, std::weak_ptr<const Archive>> gOpen;

void EndIfIdle() {
    if (gOpen.empty()) PHYSFS_deinit();
}

std::string_view LastError() {
    return PHYSFS_getErrorByCode(PHYSFS_getLastErrorCode());
}

PHYSFS_FileType TypeOf(const std::string& path) {
    PHYSFS_Stat facts{};
    return PHYSFS_stat(path.c_str(), &facts) ? facts.filetype : PHYSFS_FILETYPE_OTHER;
}

std::vector<std::string> NamesIn(const std::string& folder) {
    std::vector<std::string> names;
    const auto add = [](void* list, const char*, const char* name) {
        static_cast<std::vector<std::string>*>(list)->emplace_back(name);
        return PHYSFS_ENUM_OK;
    };
    // A listing that breaks off has met a name that PhysicsFS itself refuses.
    if (!PHYSFS_enumerate(folder.c_str(), add, &names)) names.emplace_back();
    return names;
}

} // namespace

Result<std::shared_ptr<const Archive>> Archive::Open(const Path& path) {
    // The destructor removes its entry, so one found here still has an owner.
    if (const auto known = gOpen.find(path); known != gOpen.end()) return known->second.lock();
    if (gOpen.empty() && !PHYSFS_init("/")) return Fail("packages can't be read: {}.", LastError());

    static int lastNumber = 0;
    // A number is never used twice: the first archive is under "/1/", the next under "/2/", so
    // equal paths in two archives stay apart.
    const std::string mountPoint = fmt::format("/{}/", ++lastNumber);
    if (!PHYSFS_mount(path.c_str(), mountPoint.c_str(), 1)) {
        // Made before `EndIfIdle`, which may shut PhysicsFS down and lose the error.
        const Failure failure = Fail("{} can't be opened: {}.", path.string(), LastError());
        EndIfIdle();
        return failure;
    }
    const auto archive = std::make_shared<const Archive>(path, mountPoint);
    gOpen[path] = archive;
    return archive;
}

Archive::~Archive() {
    // PhysicsFS unmounts by the path that was mounted, not by the mount point. The entry must be
    // gone before `EndIfIdle` looks at the map.
    PHYSFS_unmount(mPath.c_str());
    gOpen.erase(mPath);
    EndIfIdle();
}

bool Archive::Has(std::string_view path) const {
    return TypeOf(mMountPoint + std::string(path)) == PHYSFS_FILETYPE_REGULAR;
}

Result<std::string> Archive::Read(std::string_view path) const {
    const std::string whole = mMountPoint + std::string(path);
    const std::unique_ptr<PHYSFS_File, decltype(&PHYSFS_close)> file(PHYSFS_openRead(whole.c_str()), PHYSFS_close);
    if (!file) return Fail("{} can't be read: {}.", path, LastError());

    const int64_t size = PHYSFS_fileLength(file.get());
    // A negative size, which means unknown, is refused too, and before memory is taken. Exactly 64
    // MB, 67108864 bytes, passes.
    if (size < 0 || size > kLargestFile) return Fail("{} is larger than {} MB.", path, kLargestFile >> 20);
    std::string bytes(size, '\0');
    if (PHYSFS_readBytes(file.get(), bytes.data(), size) != size) return Fail("{} is damaged.", path);
    return bytes;
}

Result<std::vector<std::string>> Archive::List(std::string_view folder) const {
    std::vector<std::string> files;
    std::vector<std::string> folders;
    // A missing `folder` gives an empty list, not a failure.
    if (TypeOf(mMountPoint + std::string(folder)) == PHYSFS_FILETYPE_DIRECTORY) folders.emplace_back(folder);
    // Folders wait on a stack in place of recursion. If "a/" holds a file "x" and a folder "b",
    // "a/x" joins the result and "a/b/" is pushed, its slash letting names be appended directly.
    while (!folders.empty()) {
        const std::string parent = std::move(folders.back());
        folders.pop_back();
        for (const std::string& name : NamesIn(mMountPoint + parent)) {
            const std::string path = parent + name;
            if (name.empty() || name == "." || name == ".." || path.size() > kLongestPath) {
                return Fail("{} holds a path that is not allowed: \"{}\".", mPath, path);
            }
            const PHYSFS_FileType type = TypeOf(mMountPoint + path);
            if (type == PHYSFS_FILETYPE_DIRECTORY) folders.push_back(path + '/');
            if (type == PHYSFS_FILETYPE_REGULAR) files.push_back(path);
        }
    }
    return files;
}

} // namespace game
