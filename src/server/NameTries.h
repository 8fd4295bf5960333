#pragma once

#include "server/store/Account.h"

#include <unordered_set>

namespace server {

/// Which sign-in names each network has tried today. It is kept in memory, since a refused request takes back what
/// it has stored.
class NameTries {
public:
    /// Whether it may try this one too. Half of `namesADay` are free at once, and the others come bit by bit over the
    /// day, so that nobody uses up all of them for the neighbours.
    bool Admit(int64_t origin, int64_t now, const Identity& name, int namesADay);

private:
    int64_t mDay = 0;
    std::unordered_map<int64_t, std::unordered_set<size_t>> mHashesByOrigin;
};

} // namespace server
