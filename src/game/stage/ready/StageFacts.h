#pragma once

// What can be told about a stage before it is built.

#include "game/stage/popups/GoalCounts.h"
#include "game/tables/RowRef.h"

namespace game {

enum class StageModeType;
struct StageMapTable;

/// Null if the stage or its map has no row.
RowRef<StageMapTable> FindStageMap(StageModeType mode, int stageIndex);
/// "Stage 12", or "Step 3" for the next one of the weekly challenge.
std::string StageTitle(StageModeType mode, int stageIndex);
/// Whether the first clear of this normal stage brings a resident whom the town knows.
bool BringsResident(int stageIndex);
/// Whether first clears earn medals for the pass now. Without a session nobody knows its month, and there are none.
bool EarnsMedals();
/// The medals that the next try can earn.
int GetMedalPreview(StageModeType mode, int stageIndex);
/// Reads the stage's levels, up to the first that fails to load.
GoalCounts LoadStageGoals(StageModeType mode, int stageIndex);

} // namespace game
