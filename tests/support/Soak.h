#pragma once

#include <cstdlib>

/// Whether `./test soak` runs this: a test with "Soak" in its name then takes its long form.
inline bool IsSoak() {
    return std::getenv("LOFT_SOAK") != nullptr;
}
