#pragma once

#include "game/protocol/RewardItem.h"
#include "game/tables/rows/StageRows.h"

namespace game {

/// What a try has earned. All of it is in the save by the time a window shows it.
struct UIGameReultData {
    StageModeType mMode = StageModeType::Normal;
    bool mFirstClear = false;
    StageResult mResult = kStageLost;
    int16_t mPrevGrade = 0; ///< The stars that the stage had before.
    int16_t mGrade = 0;     ///< The stars of this try.
    int16_t mStageId = 0;
    int16_t mEventRate = 0; ///< The percent that events add to the score.
    int16_t mHartCount = 0; ///< Hearts for a first clear. They are not among `mReceived`.
    int mScore = 0;
    int mEvnetScore = 0;
    int mPimIndex = 0; ///< The resident whom a first clear brings, or 0.
    /// The first clear's reward, the new stars and the gold, as far as there are any.
    std::vector<RewardItem> mReceived;
    int mMedalCount = 0;
};

} // namespace game
