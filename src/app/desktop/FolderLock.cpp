/*
 * Makes the player's folder if it can be made, and holds a system lock on its open descriptor
 * until the object goes.
 */
#include "app/desktop/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace app {

using namespace engine;

Result<std::unique_ptr<FolderLock>> FolderLock::Take(const Path& folder) {
    std::error_code cannotBeMade;
    std::filesystem::create_directories(folder, cannotBeMade);
    std::unique_ptr<FolderLock> lock(new FolderLock(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)));
    // Only EWOULDBLOCK means another holder; after other errors the game goes on without a lock.
    if (lock->mFolder >= 0 && flock(lock->mFolder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
        return Fail("Another game is running in {}.", folder.string());
    return lock;
}

FolderLock::~FolderLock() {
    if (mFolder >= 0) close(mFolder);
}

} // namespace app
