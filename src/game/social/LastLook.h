#pragma once

#include "engine/core/Clock.h"

namespace game {

/// When the server was last asked for news in silence: by the device's date, which goes on while it sleeps.
class LastLook {
public:
    void Remember() { mTime = Clock::Get().UtcSeconds(); }
    /// Not if the date has been set back since.
    bool IsWithin(int64_t seconds) const {
        const int64_t since = Clock::Get().UtcSeconds() - mTime;
        return since >= 0 && since < seconds;
    }

private:
    int64_t mTime = 0;
};

} // namespace game
