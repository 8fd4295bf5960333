/*
 * Replaces the global `operator new` and `operator delete` by malloc and free, and counts the
 * calls of the former for each thread.
 */
#include "support/Allocations.h"

#include <cstdlib>
#include <new>

namespace {
thread_local size_t gAllocations = 0;
}

size_t engine::AllocationCount() {
    return gAllocations;
}

#if !__has_feature(address_sanitizer)

void* operator new(size_t size) {
    ++gAllocations;
    // malloc may return null for a size of 0, which would be taken for a lack of memory here.
    if (void* memory = std::malloc(size > 0 ? size : 1)) return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
    std::free(memory);
}

#endif
