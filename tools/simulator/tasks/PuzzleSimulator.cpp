/*
 * Drives the list of tasks from the scene's updates and keeps it, with the configuration, in
 * files. StartEvent checks the log folder and makes the first task; Update then runs it step by
 * step, holds it while memory is being cleared, and goes on to the next when it ends. After the
 * last one the listeners are told.
 */
#include "simulator/tasks/PuzzleSimulator.h"

#include "engine/Engine.h"
#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/packages/ResourcesManager.h"
#include "simulator/tasks/PuzzleSimulateSerialize.h"
#include "simulator/tasks/TaskFile.h"

#include <malloc.h>

namespace simulator {
namespace {

float MegabytesInUse() {
    return static_cast<float>(mallinfo2().uordblks) / 1024 / 1024;
}

Routine UnloadUnusedAssets() {
    const float before = MegabytesInUse();
    co_await ResourcesManager::UnloadUnusedAssets();
    // Freed memory stays with the allocator until it is trimmed, so this follows the unloading.
    malloc_trim(0);
    co_await NextFrame();
    LogInfo("시뮬레이터 리소스 메모리 초기화 완료...[{:.1f}MB > {:.1f}MB]", before,
            MegabytesInUse()); // Memory is cleared.
}

void ShowOnScreens(LogLevel level, std::string_view line) {
    using enum SimulatorDebugLogType;
    const SimulatorDebugLogType type = level == LogLevel::Info ? Log : level == LogLevel::Warning ? Warning : Error;
    // A line logged while managers may not be made is not shown on the screens.
    if (MayMakeManagers()) UIEvent::Invoke<DebugLogEvent>({type, std::string(line)});
}

} // namespace

DESCRIBE(PuzzleSimulator) {}

void PuzzleSimulator::OnCreated() {
    mLogListener.emplace(ShowOnScreens);
}

Path PuzzleSimulator::DefaultLogFolder() {
    return (Engine::Get().PlayerFolder() / "../SimulatorLogs").lexically_normal();
}

Path PuzzleSimulator::OwnTaskFile() {
    return Engine::Get().PlayerFolder() / "Editor/Resources/Simulator/1_task.json";
}

int PuzzleSimulator::Haste() {
    // Also the higher rate while the task is paused or memory is being cleared, since the task
    // exists then too.
    return IsInstance() && Instance()->mTask ? kHaste : 1;
}

Result<> PuzzleSimulator::StartEvent() {
    if (mPSimulateTasks.empty())
        return Fail("현재 실행 가능한 시뮬레이션 테스크가 존재하지 않습니다!"); // There is no task to run.
    // The default is stored in the configuration, so a later OnSerialize writes it as well.
    if (CurrentConfig.mLogSavePath.empty()) CurrentConfig.mLogSavePath = DefaultLogFolder().string();
    if (Result<> checked = PuzzleSimulateSerialize::CheckFolder(CurrentConfig.mLogSavePath); !checked) return checked;
    mRunningTaskNum = 0;
    OnStartTaskRunnig();
    return {};
}

void PuzzleSimulator::OnStartTaskRunnig() {
    // The task takes its property and configuration by value, so changes made to the list or the
    // settings during a run don't reach it.
    mTask.emplace(mPSimulateTasks[mRunningTaskNum], CurrentConfig, Engine::Get().Options().seed);
    LogInfo("{}번 시뮬레이션 테스크가 실행 되었습니다!", mRunningTaskNum); // This task has begun.
}

void PuzzleSimulator::Update() {
    // No step is taken until the clearing that the task asked for is over.
    if (!mTask || mUnloadUnusedAssetsRoutine.IsRunning()) return;
    const PuzzleSimulateTask::State state = mTask->Run();
    if (state == PuzzleSimulateTask::State::Watting) mUnloadUnusedAssetsRoutine = StartRoutine(UnloadUnusedAssets());
    if (state == PuzzleSimulateTask::State::Terminated) OnTerminateTask();
}

void PuzzleSimulator::OnTerminateTask() {
    if (++mRunningTaskNum < mPSimulateTasks.size()) return OnStartTaskRunnig();
    // Reset before the listeners are told, so that they find no running task and may start anew.
    mTask.reset();
    TaskTerminatedListener.Tell();
    LogInfo("등록된 시뮬레이션 테스크의 실행이 모든 종료 되었습니다!"); // All tasks have ended.
}

void PuzzleSimulator::StopSimulator() {
    // A clearing still under way would hold up the first steps of the next start.
    mUnloadUnusedAssetsRoutine.Stop();
    mTask.reset();
}

Result<> PuzzleSimulator::OnSerialize() const {
    const Result<> written = WriteTaskFile(OwnTaskFile(), mPSimulateTasks);
    return written ? WriteConfigBeside(OwnTaskFile(), CurrentConfig) : written;
}

Result<> PuzzleSimulator::OnDeserialize(const Path& taskFile) {
    if (std::error_code missing; std::filesystem::exists(taskFile, missing)) {
        // Emptied before the read: a file that exists but can't be read leaves no tasks, and the
        // configuration isn't read either.
        mPSimulateTasks.clear();
        Result<std::vector<PuzzleSimulateProperty>> tasks = ReadTaskFile(taskFile);
        if (!tasks) return tasks.Why();
        mPSimulateTasks = std::move(*tasks);
    }
    return ReadConfigBeside(taskFile, CurrentConfig);
}

} // namespace simulator
