#pragma once

#include "game/stage/commands/UIGameReultData.h"

namespace game {

bool OnStageEndMessage(const struct StageEndMsg& message);

/// Ends a try: it pays what a win earns, writes the save, and opens the result, the retry or the way to the lobby.
/// Only `PuzzleStageManager` sends it, once for each try; a win that it celebrates, it settles before.
struct StageEndMsg {
    StageModeType mode = StageModeType::Normal;
    bool IsHome = false; ///< Unless it was won, the lobby follows instead of a retry.
    int16_t stageId = 0;
    StageResult result = kStageLost;
    int score = 0;
    int eventScore = 0;

    static constexpr auto kHandler = OnStageEndMessage;
};

/// All that the handler does to the save, without any window. It needs no running stage. Wait for the
/// disk before you show a win.
UIGameReultData SettleStageEnd(const StageEndMsg& message);

} // namespace game
