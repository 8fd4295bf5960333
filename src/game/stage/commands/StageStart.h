#pragma once

#include "game/tables/rows/StageRows.h"

namespace game {

bool OnStageStartMessage(const struct StageStartMsg& message);
bool OnStageRestartMessage(const struct StageRestartMsg& message);

/// Pays for a try and counts it. The sender has checked that there is a heart, and starts the stage itself.
struct StageStartMsg {
    StageModeType mode = StageModeType::Normal;
    int16_t stageId = 0;
    int16_t specialDay = 0;  ///< The week of the challenge; 0 for a normal stage. Nothing reads it.
    int16_t adBoosterOn = 0; ///< 1 if the player chose the helper that an advertisement pays for.

    static constexpr auto kHandler = OnStageStartMessage;
};

/// The same from the pause popup: the running try counts as given up.
struct StageRestartMsg {
    StageModeType mode = StageModeType::Normal;
    int16_t stageId = 0;
    int16_t specialDay = 0;
    int16_t adBoosterOn = 0;

    static constexpr auto kHandler = OnStageRestartMessage;
};

} // namespace game
