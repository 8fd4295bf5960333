#pragma once

#include "game/save/SaveRecords.h"

namespace server {

/// The best cleared stage as players count: 12, not 10012.
inline int16_t StageNumber(int16_t finalStage) {
    game::StageCache stages;
    stages.final = std::max<int16_t>(finalStage, 0);
    return static_cast<int16_t>(stages.Lv());
}

} // namespace server
