/*
 * Carries routines from start to end: `Start` lists the task with its owner and the scheduler,
 * then runs it to its first wait. When one routine awaits another, control passes straight into
 * the child and later back to its caller, while the outermost task's `innermost` tracks which
 * frame to resume. Stopping turns handles false at once, but a running frame is left for the
 * scheduler to destroy.
 */
#include "engine/core/Routine.h"

#include "engine/core/Log.h"
#include "engine/core/Scheduler.h"

#include <array>
#include <exception>

namespace engine {

using detail::Task;

namespace {

/// Frames come and go by the hundred in a busy tick; freed ones wait here, by size, for the next routine.
class FramePool {
public:
    void* Take(size_t size) {
        void** list = ListFor(size);
        if (!list || !*list) return ::operator new(Rounded(size));
        // A free frame's first bytes hold the pointer to the next free one.
        return std::exchange(*list, *static_cast<void**>(*list));
    }

    void Give(void* frame, size_t size) {
        void** list = ListFor(size);
        if (!list) return ::operator delete(frame);
        *static_cast<void**>(frame) = std::exchange(*list, frame);
    }

private:
    static constexpr size_t kStep = 16;

    static size_t Rounded(size_t size) { return (size + kStep - 1) / kStep * kStep; }
    void** ListFor(size_t size) {
        // The sanitizer must see each frame end.
        if (__has_feature(address_sanitizer)) return nullptr;
        // 100 bytes round to 112 and use list 7; sizes above 2032 bypass the lists.
        return Rounded(size) / kStep < mFree.size() ? &mFree[Rounded(size) / kStep] : nullptr;
    }

    std::array<void*, 128> mFree{};
};

constinit FramePool gFrames;

void Stop(Task& task) {
    task.Unlist();
    task.Withdraw();
    task.stopped = true;
    if (!task.running) task.OwnFrame().destroy();
}

} // namespace

void* Task::operator new(size_t size) {
    return gFrames.Take(size);
}

void Task::operator delete(void* memory, size_t size) {
    gFrames.Give(memory, size);
}

Task::~Task() {
    Unlist();
}

Routine Task::get_return_object() {
    return Routine(OwnFrame());
}

void Task::unhandled_exception() const {
    try {
        throw;
    } catch (const std::exception& exception) {
        Log(LogLevel::Exception, fmt::format("{}: {}", name, exception.what()));
    } catch (...) {
        Log(LogLevel::Exception, name);
    }
}

std::coroutine_handle<> Task::Ending::await_suspend(Frame frame) noexcept {
    const Task& task = frame.promise();
    // Returning no frame to run hands control back to whoever resumed the chain; a stopped chain
    // must not go on into its caller.
    if (!task.caller || task.outermost->stopped) return std::noop_coroutine();
    task.outermost->innermost = task.caller;
    return task.caller->OwnFrame();
}

// `pointsHere` is the address of the pointer that leads here, the owner's `mFirst` or the previous
// task's `next`, so a task can leave without knowing its owner. A second call, as from the
// destructor after `Stop`, does nothing.
void Task::Unlist() {
    if (!pointsHere) return;
    if (next) next->pointsHere = pointsHere;
    *std::exchange(pointsHere, nullptr) = std::exchange(next, nullptr);
}

bool Routine::Step() {
    if (!IsDone()) mFrame.promise().innermost->OwnFrame().resume();
    return !IsDone();
}

void Routine::Finish() {
    while (Step()) {
    }
}

std::coroutine_handle<> Routine::await_suspend(Task::Frame parent) {
    Task& outermost = *parent.promise().outermost;
    if (outermost.stopped) return std::noop_coroutine();

    Task& child = mFrame.promise();
    outermost.innermost = child.innermost; // It may have been stepped by hand before.
    // All links must find the new outermost, since waits write their deadline and condition there.
    for (Task* link = child.innermost; link; link = link->caller) link->outermost = &outermost;
    child.caller = &parent.promise();
    return outermost.innermost->OwnFrame();
}

void RoutineHandle::Stop() const {
    if (Task* task = mTask.Get()) engine::Stop(*task);
}

bool detail::Join::await_suspend(Task::Frame frame) {
    Task& task = *frame.promise().outermost;
    // Already over: goes on without suspending, unless stopped, when it must suspend so that the
    // scheduler can destroy it.
    if (!other) return task.stopped;
    other->awaited = true;
    task.deadline = {};
    task.condition = IsOver;
    task.conditionState = this;
    return true;
}

RoutineHandle RoutineOwner::Start(Routine routine) {
    if (routine.IsDone()) return {};
    Task& task = std::exchange(routine.mFrame, {}).promise();
    task.pointsHere = &mFirst;
    task.next = std::exchange(mFirst, &task);
    if (task.next) task.next->pointsHere = &task.next;

    // Taken before the first stretch, which may end and free the task; the handle then just turns
    // false.
    const Ref<Task> started = task;
    Scheduler& scheduler = Scheduler::Get();
    scheduler.mTasks.push_back(started);
    scheduler.Resume(task);
    return RoutineHandle(started);
}

void RoutineOwner::StopAll() {
    while (mFirst) Stop(*mFirst);
}

} // namespace engine
