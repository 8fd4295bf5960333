/*
 * Describes a run's shared settings and a task's own field by field, and turns a task into what
 * its plays need. Stages() lists what to play, PlaysPerStage() how often, PlanFor() sets the
 * limits for one stage and MakeChooser() settles who plays. None of them changes the task.
 */
#include "simulator/tasks/Settings.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"

namespace simulator {

DESCRIBE(PuzzleSimulatorConfig) {
    FIELD(mLogFormatType);
    FIELD(mLogSavePath);
    FIELD(mDefaultLimitCount);
    FIELD(mRegenLimitCount);
}

DESCRIBE(PuzzleSimulateProperty) {
    FIELD(mStageStepType);
    FIELD(mStageLoopType);
    FIELD(mStageLimitTurnType);
    FIELD(mSkillTimingType);
    FIELD(mStageModeType);
    FIELD(mStageLoopCount);
    FIELD(mStageStepRange);
    FIELD(mCharSetDatas);
    FIELD(mBot);
}

// [10041, 10050] gives ten stages as a Sequence, two as an Assignment and one as a Single. A
// Sequence whose last stage lies below its first keeps just the first.
std::vector<int> PuzzleSimulateProperty::Stages() const {
    constexpr int kHighestIndex = std::numeric_limits<int16_t>::max();
    if (mStageStepRange.empty()) return {};
    std::vector<int> stages{mStageStepRange.front()};
    if (mStageStepType == StageStepType::Assignment) AddRangeNotContains(stages, mStageStepRange);
    if (mStageStepType == StageStepType::Sequence && mStageStepRange.size() >= 2 && stages.front() > 0) {
        while (stages.back() < std::min(mStageStepRange[1], kHighestIndex)) stages.push_back(stages.back() + 1);
    }
    return stages;
}

int PuzzleSimulateProperty::PlaysPerStage() const {
    // Apart from Custom, the enum's value is itself the count. A custom count of 0 still gives one
    // play.
    return std::max(mStageLoopType == StageLoopType::Custom ? mStageLoopCount : static_cast<int>(mStageLoopType), 1);
}

Result<RoundPlan> PuzzleSimulateProperty::PlanFor(int stage, const PuzzleSimulatorConfig& config) const {
    RoundPlan plan = RoundPlan::ForStage(mStageModeType, stage);
    if (!plan.stage) return NoSuchStage(mStageModeType, stage);
    const bool takesItsOwn = mStageLimitTurnType == StageLimitTurnType::Limit;
    plan.WithMoves(std::max(takesItsOwn ? plan.stage->limitValue : config.mDefaultLimitCount, 1));
    plan.regenLimit = config.mRegenLimitCount;
    return plan;
}

Chooser PuzzleSimulateProperty::MakeChooser() const {
    for (const AIPatternSetData& pattern : mAIPatternSetData) {
        // The first match pattern wins; later ones aren't looked at.
        if (const auto* matching = std::get_if<AIPatternMatchingData>(&pattern)) return matching->AsChooser();
    }
    return ChooserOf(mBot);
}

} // namespace simulator
