#pragma once

#include "engine/core/Files.h"
#include "engine/core/Log.h"
#include "engine/ui/Listeners.h"
#include "game/frame/MonoSingleton.h"
#include "simulator/tasks/PuzzleSimulateTask.h"

namespace simulator {

/// Runs the tool scene's tasks one after the other, and hands every line of the log to its screens.
class PuzzleSimulator : public MonoSingleton<PuzzleSimulator> {
    COMPONENT(PuzzleSimulator, Component);

public:
    std::vector<PuzzleSimulateProperty> mPSimulateTasks;
    PuzzleSimulatorConfig CurrentConfig;
    Listeners<> TaskTerminatedListener;

    static Path DefaultLogFolder();
    /// For `Window::Run`.
    static int Haste();

    /// From the first task. It fails without one, and if the log folder can't be written to.
    Result<> StartEvent();
    /// The stage that is being played writes no file.
    void StopSimulator();
    /// Null unless one runs.
    PuzzleSimulateTask* GetRunningTask() { return mTask ? &*mTask : nullptr; }
    size_t RunningTaskNum() const { return mRunningTaskNum; }

    // Tasks and configuration are kept in the player's folder. A file that is missing leaves its part as it is.
    Result<> OnSerialize() const;
    Result<> OnDeserialize(const Path& taskFile = OwnTaskFile());

    void OnCreated() override;
    void Update() override;
    void OnApplicationQuit() override { StopSimulator(); }

private:
    static Path OwnTaskFile();
    void OnStartTaskRunnig();
    void OnTerminateTask();

    size_t mRunningTaskNum = 0;
    std::optional<PuzzleSimulateTask> mTask;
    RoutineHandle mUnloadUnusedAssetsRoutine;
    std::optional<LogListener> mLogListener;
};

} // namespace simulator
