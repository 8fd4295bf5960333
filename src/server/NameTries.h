#pragma once

#include "server/store/Account.h"

namespace server {

/// How many sign-in names each network has tried today. It is kept in memory, since a refused request takes back what
/// it has stored.
class NameTries {
public:
    /// How many, with this one. A name that is asked for again at once is the same try: whoever signs in looks for it
    /// before linking it.
    int Count(int64_t origin, int64_t day, const Identity& name);

private:
    struct Tries {
        int count = 0;
        Identity latest;
    };

    int64_t mDay = 0;
    std::unordered_map<int64_t, Tries> mByOrigin;
};

} // namespace server
