#include "engine/core/Scheduler.h"

namespace engine {

using detail::Task;

void Scheduler::RunDue() {
    const Clock& clock = Clock::Get();
    // By index, since routines start routines. Those have had their turn in this tick.
    for (size_t i = 0, count = mTasks.size(); i < count; ++i) {
        Task* task = mTasks[i].Get();
        if (!task || task->atEndOfFrame || !clock.Reached(task->deadline)) continue;
        if (task->condition && !(task->condition(task->conditionState) && mTasks[i])) continue;
        Resume(*task);
    }
    std::erase_if(mTasks, [](Ref<Task> task) { return !task; });
}

void Scheduler::RunEndOfFrame() {
    const size_t count = mAtEndOfFrame.size();
    for (size_t i = 0; i < count; ++i) {
        if (Task* task = mAtEndOfFrame[i].Get()) Resume(*task);
    }
    mAtEndOfFrame.erase(mAtEndOfFrame.begin(), mAtEndOfFrame.begin() + static_cast<ptrdiff_t>(count));
}

void Scheduler::Resume(Task& task) {
    task.condition = nullptr;
    task.atEndOfFrame = false;
    task.running = true;
    task.innermost->OwnFrame().resume();
    task.running = false;

    if (!task.stopped && !task.OwnFrame().done()) {
        if (task.atEndOfFrame) mAtEndOfFrame.emplace_back(task);
        return;
    }
    const Ref<Task> ended = task;
    const bool releasesOthers = task.awaited && !task.stopped;
    task.OwnFrame().destroy();
    if (releasesOthers) ResumeThoseWaitingFor(ended);
}

// Those that wait for a stopped routine are not resumed from inside whoever stopped it: `RunDue` finds them.
void Scheduler::ResumeThoseWaitingFor(Ref<Task> ended) {
    for (size_t i = 0; i < mTasks.size(); ++i) { // NOLINT(modernize-loop-convert): the list may grow
        Task* task = mTasks[i].Get();
        if (!task || task->condition != detail::Join::IsOver) continue;
        if (static_cast<detail::Join*>(task->conditionState)->other == ended) Resume(*task);
    }
}

} // namespace engine
