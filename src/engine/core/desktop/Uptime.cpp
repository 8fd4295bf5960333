/*
 * Reads the seconds since the device started, from the clock that also counts the time spent
 * suspended.
 */
#include "engine/core/Uptime.h"

#include "engine/core/Assert.h"

#include <ctime>

namespace engine {

double SecondsOfDevice() {
    timespec now{};
    const bool isKnown = clock_gettime(CLOCK_BOOTTIME, &now) == 0;
    ASSERT(isKnown);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

} // namespace engine
