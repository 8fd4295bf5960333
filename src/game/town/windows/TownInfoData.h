#pragma once

#include <cstdint>

namespace game {

// What the town's windows are opened with. They look up the rest, and close if it has gone.

struct UIFieldInfoData {
    int fieldId = 0;
};

struct UIPimInfoData {
    int64_t pimId = 0;
};

} // namespace game
