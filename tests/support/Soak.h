#pragma once

#include <cstdlib>

/// Whether `./test soak` runs this: a test with "Soak" in its name then takes its long form.
inline bool IsSoak() {
    return std::getenv("LOFT_SOAK") != nullptr;
}

/// Of the first of many random lives. LOFT_SEED sets it, so that several processes can share the long form.
inline int FirstSeed() {
    const char* wanted = std::getenv("LOFT_SEED");
    return wanted ? std::atoi(wanted) : 0;
}
