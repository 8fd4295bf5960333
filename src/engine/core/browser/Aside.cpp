/*
 * Runs the work at once on the calling thread, so the future is ready on return.
 */
#include "engine/core/Aside.h"

namespace engine {

std::future<void> DoAside(std::packaged_task<void()> work) {
    std::future<void> outcome = work.get_future();
    work();
    return outcome;
}

} // namespace engine
