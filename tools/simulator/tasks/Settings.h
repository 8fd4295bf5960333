#pragma once

#include "game/tables/rows/StageRows.h"
#include "simulator/tasks/MovePatterns.h"

namespace simulator {

/// One line for a stage, or one for each play.
NAMED_ENUM(LogForamtType, Summery, Raw);

/// What all tasks of a run share.
struct PuzzleSimulatorConfig {
    LogForamtType mLogFormatType = LogForamtType::Raw;
    std::string mLogSavePath;
    int mDefaultLimitCount = 300; ///< Moves, for a task that doesn't take its stage's own.
    int mRegenLimitCount = 4;     ///< Recolourings in a row, after which a play is lost.

    DESCRIBED(PuzzleSimulatorConfig);
};

NAMED_ENUM(StageStepType, Single, Sequence, Assignment);
/// The number is that of the plays.
NAMED_ENUM(StageLoopType, Custom = 0, Thousand = 1000, TwoThousandFiveHundred = 2500, FiveThousand = 5000,
           TenThousand = 10000);
NAMED_ENUM(StageLimitTurnType, None, Limit);

/// What a task plays, how often and how.
struct PuzzleSimulateProperty {
    StageStepType mStageStepType = StageStepType::Sequence;
    StageLoopType mStageLoopType = StageLoopType::Thousand;
    StageLimitTurnType mStageLimitTurnType = StageLimitTurnType::None;
    SkillTimingType mSkillTimingType = SkillTimingType::Default;
    StageModeType mStageModeType = StageModeType::Normal;
    int mStageLoopCount = 0; ///< For `Custom`.
    /// The one stage, the first and the last, or all of them.
    std::vector<int> mStageStepRange{10001, 10002};
    std::vector<CharSetData> mCharSetDatas;
    std::vector<AIPatternSetData> mAIPatternSetData; ///< Not in the description: TaskFile.cpp reads and writes it.
    Bot mBot = Bot::AnyGroup;                        ///< It plays unless there is a match pattern.

    /// In the order in which they are played, each once.
    std::vector<int> Stages() const;
    int PlaysPerStage() const;
    /// Timed stages count moves too.
    Result<RoundPlan> PlanFor(int stage, const PuzzleSimulatorConfig& config) const;
    Chooser MakeChooser() const;

    DESCRIBED(PuzzleSimulateProperty);
};

} // namespace simulator
