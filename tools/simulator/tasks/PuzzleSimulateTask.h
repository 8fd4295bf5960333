#pragma once

#include "simulator/tasks/PuzzleSimulateAnalytics.h"
#include "simulator/tasks/Settings.h"

namespace simulator {

/// Plays a task's stages in the tool scene, one step for each tick, and writes a file as each stage ends.
/// A stage that can't be built is logged and passed over. Destroying the task takes its board away and writes nothing.
class PuzzleSimulateTask {
public:
    /// So many plays lie between two clearings of memory.
    static constexpr int GC_CLEAR_STAGE_COUNT = 100;

    PuzzleSimulateTask(PuzzleSimulateProperty property, PuzzleSimulatorConfig config, uint64_t seed);
    ~PuzzleSimulateTask() { EndRound(); }
    PuzzleSimulateTask(const PuzzleSimulateTask&) = delete;
    PuzzleSimulateTask& operator=(const PuzzleSimulateTask&) = delete;

    /// `Watting` asks the driver to clear memory before the next step.
    enum class State { Running, Watting, Terminated };
    State Run();
    /// While paused, it makes no move.
    void TogglePause() { mIsPaused = !mIsPaused; }

    const PuzzleSimulateProperty& CurrentProperty() const { return mProperty; }
    const PuzzleSimulatorConfig& Config() const { return mConfig; }
    const PuzzleSimulateAnalytics& CurrentAnalytics() const { return mAnalytics; }
    int CurrentPhaseNum() const { return mRound ? mRound->Board().GetCurrentPhaseNum() : 1; }

private:
    Result<> OnStageStart(int stage);
    State OnGameResult(const Play& play);
    void EndRound();

    PuzzleSimulateProperty mProperty;
    PuzzleSimulatorConfig mConfig;
    uint64_t mSeed;
    std::vector<int> mStages;
    size_t mNextStage = 0;
    Ref<Round> mRound;
    std::optional<BotPlayer> mPlayer;
    PuzzleSimulateAnalytics mAnalytics;
    bool mIsPaused = false;
};

} // namespace simulator
