#pragma once

#include <source_location>

namespace engine {

/// Not merged, so that a stack trace tells which of a function's calls it was.
[[noreturn, clang::nomerge]] void AssertionFailed(const char* claim,
                                                  std::source_location where = std::source_location::current());

} // namespace engine

/// For our own mistakes only, never for bad content or input. Holds in every build.
#define ASSERT(...)                                                                                                    \
    (__builtin_expect(static_cast<bool>(__VA_ARGS__), true) ? void() : ::engine::AssertionFailed(#__VA_ARGS__))
