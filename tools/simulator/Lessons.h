#pragma once

#include <limits>

namespace simulator {

/// Notes in the save that the lessons of all stages before the one with this index have been seen.
void SeeLessons(int beforeStage = std::numeric_limits<int>::max());

} // namespace simulator
