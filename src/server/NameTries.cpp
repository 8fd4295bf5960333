#include "server/NameTries.h"

namespace server {

int NameTries::Count(int64_t origin, int64_t day, const Identity& name) {
    if (std::exchange(mDay, day) != day) mByOrigin.clear();
    Tries& tries = mByOrigin[origin];
    if (tries.count == 0 || tries.latest != name) ++tries.count;
    tries.latest = name;
    return tries.count;
}

} // namespace server
