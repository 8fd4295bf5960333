/*
 * Reads the processor time that the calling thread has used, in milliseconds; sleeping and waiting
 * don't count.
 */
#include "engine/core/ThreadTime.h"

#include <ctime>

namespace engine {

double ThreadMilliseconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return 1e3 * static_cast<double>(now.tv_sec) + 1e-6 * static_cast<double>(now.tv_nsec);
}

} // namespace engine
