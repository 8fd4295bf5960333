#pragma once

// What the stage's commands tell the server's logs and the analytics service.

#include "game/save/LogTypes.h"

#include <string_view>

namespace game {

enum StageResult : int16_t;
struct UIGameReultData;

/// A row of the type `STAGE`.
void LogStage(LogSubType subType, int stageId, int64_t val1 = 0, int64_t val2 = 0, int64_t val3 = 0);
/// The try that ends now, with what it has used of its limit and its helpers.
void LogPlay(int16_t stageId, StageResult result, int starScore);
void LogWin(const UIGameReultData& result);
/// After the price has been taken.
void LogContinue(int stageId, int price);
/// Also when no heart was taken.
void ReportHeartUse(int stageId);
/// A step of a new player's first or second try, whichever this is.
void ReportFirstTries(std::string_view inFirst, std::string_view inSecond);

} // namespace game
