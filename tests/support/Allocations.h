#pragma once

#include <cstddef>

namespace engine {

/// How often this thread has called `operator new` so far. Always 0 under the sanitizers, which bring their own.
size_t AllocationCount();

} // namespace engine
