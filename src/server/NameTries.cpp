/*
 * Counts the different sign-in names of each origin for the current day, and forgets them all when
 * the day changes.
 */
#include "server/NameTries.h"

namespace server {

bool NameTries::Admit(int64_t origin, int64_t now, const Identity& name, int namesADay) {
    const int64_t day = now / kDaySeconds;
    if (std::exchange(mDay, day) != day) mHashesByOrigin.clear();

    std::unordered_set<size_t>& tried = mHashesByOrigin[origin];
    const size_t hash = std::hash<std::string>()(fmt::format("{}/{}", EnumName(name.type), name.uid));
    // A name that was admitted today passes again without using up another try.
    if (tried.contains(hash)) return true;
    // With 20 a day, 10 are free at the start, 15 halfway and 19 at the very end, as it rounds
    // down.
    const int64_t free = namesADay * (kDaySeconds + now % kDaySeconds) / (2 * kDaySeconds);
    if (std::ssize(tried) >= free) return false;
    tried.insert(hash);
    return true;
}

} // namespace server
