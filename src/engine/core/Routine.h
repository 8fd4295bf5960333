#pragma once

// Work that spans frames, written as if it didn't:
//
//     Routine Door::Swing(float seconds) {
//         co_await Seconds(seconds);
//         co_await Until([this] { return mClear; });
//         co_await Close();
//     }
//     ... StartRoutine(Swing(0.5f));
//
// A routine can be stopped at any wait. Its locals are then destroyed, so whatever it must give back is a value
// with a destructor. It takes its parameters by value and is no capturing lambda (both are compile errors),
// and it names others by `Ref`, since they may go while it waits.

#include "engine/core/Clock.h"
#include "engine/core/Ref.h"

#include <coroutine>
#include <source_location>
#include <type_traits>
#include <utility>

namespace engine {

class Routine;
class RoutineOwner;

namespace detail {

/// The state of one running coroutine. Of a chain that waits for each other, the outermost speaks for all.
class Task final : public Referable {
public:
    using Frame = std::coroutine_handle<Task>;

    struct Ending {
        bool await_ready() noexcept { return false; }
        std::coroutine_handle<> await_suspend(Frame frame) noexcept;
        void await_resume() noexcept {}
    };

    static void* operator new(size_t size);
    static void operator delete(void* memory, size_t size);

    ~Task() override;
    Routine get_return_object();
    std::suspend_always initial_suspend(std::source_location where = std::source_location::current()) {
        name = where.function_name();
        return {};
    }
    Ending final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() const;

    Frame OwnFrame() { return Frame::from_promise(*this); }
    void Unlist();
    using Referable::Withdraw;

    bool running : 1 = false; ///< On the stack right now.
    bool stopped : 1 = false;
    bool awaited : 1 = false; ///< Another routine waits for its handle.
    bool atEndOfFrame : 1 = false;
    const char* name = "";
    Task* outermost = this;
    Task* caller = nullptr;
    Task* innermost = this;

    Deadline deadline;
    bool (*condition)(void*) = nullptr;
    void* conditionState = nullptr;

    // Its place in its owner's list.
    Task* next = nullptr;
    Task** pointsHere = nullptr;
};

/// The wait for a routine that was started on its own.
struct Join {
    Ref<Task> other;

    static bool IsOver(void* join) { return !static_cast<Join*>(join)->other; }

    bool await_ready() const { return false; }
    bool await_suspend(Task::Frame frame);
    void await_resume() const {}
};

} // namespace detail

/// A routine that has not been started. Hand it to `StartRoutine`, wait for it with `co_await`, or step it by hand.
class [[nodiscard]] Routine {
public:
    Routine() = default;
    Routine(Routine&& other) noexcept : mFrame(std::exchange(other.mFrame, {})) {}
    Routine& operator=(Routine other) noexcept {
        std::swap(mFrame, other.mFrame);
        return *this;
    }
    ~Routine() {
        if (mFrame) mFrame.destroy();
    }

    bool IsDone() const { return !mFrame || mFrame.done(); }
    /// Runs to the next wait, whatever the last one waited for. False once it has ended.
    bool Step();
    /// Takes all steps at once.
    void Finish();

    // The child runs at once, and its parent goes on the moment it ends.
    bool await_ready() const { return IsDone(); }
    std::coroutine_handle<> await_suspend(detail::Task::Frame parent);
    void await_resume() const {}

private:
    friend class detail::Task;
    friend class RoutineOwner;

    explicit Routine(detail::Task::Frame frame) : mFrame(frame) {}

    detail::Task::Frame mFrame;
};

/// Names a started routine. `co_await` waits until it has ended or was stopped.
class RoutineHandle {
public:
    RoutineHandle() = default;

    bool IsRunning() const { return static_cast<bool>(mTask); }
    /// From inside the routine itself it takes effect at its next wait.
    void Stop() const;

    detail::Join operator co_await() const { return {mTask}; }

private:
    friend class RoutineOwner;

    explicit RoutineHandle(Ref<detail::Task> task) : mTask(task) {}

    Ref<detail::Task> mTask;
};

/// Routines end with their owner. Every component has one; a plain class may have its own.
class RoutineOwner {
public:
    RoutineOwner() = default;
    ~RoutineOwner() { StopAll(); }
    RoutineOwner(const RoutineOwner&) = delete;
    RoutineOwner& operator=(const RoutineOwner&) = delete;

    /// The first stretch, up to the first wait, runs inside this call.
    RoutineHandle Start(Routine routine);
    void StopAll();

private:
    detail::Task* mFirst = nullptr;
};

/// `co_await Seconds(0.5f)` in game time, `co_await Seconds(0.5f, Time::Real)`. 0 seconds is one frame.
class [[nodiscard]] Seconds {
public:
    explicit Seconds(float seconds, Time time = Time::Game) : mSeconds(seconds), mTime(time) {}

    bool await_ready() const { return false; }
    void await_suspend(detail::Task::Frame frame) const {
        frame.promise().outermost->deadline = Clock::Get().After(mSeconds, mTime);
    }
    void await_resume() const {}

private:
    float mSeconds;
    Time mTime;
};

class [[nodiscard]] Frames {
public:
    explicit Frames(int count) : mCount(count) {}

    bool await_ready() const { return false; }
    void await_suspend(detail::Task::Frame frame) const {
        // A routine that is stepped by hand needs no clock.
        if (Clock::Exists()) frame.promise().outermost->deadline = {.earliestFrame = Clock::Get().Frame() + mCount};
    }
    void await_resume() const {}

private:
    int mCount;
};

inline Frames NextFrame() {
    return Frames(1);
}

/// After this tick's late updates; from there, after the next tick's.
struct [[nodiscard]] EndOfFrame {
    bool await_ready() const { return false; }
    void await_suspend(detail::Task::Frame frame) const {
        frame.promise().outermost->deadline = {};
        frame.promise().outermost->atEndOfFrame = true;
    }
    void await_resume() const {}
};

/// Tests its condition at once and then once a frame; costs no frame when it holds already.
template <class Condition> class [[nodiscard]] Until {
public:
    explicit Until(Condition condition) : mCondition(std::move(condition)) {}

    bool await_ready() const { return false; }
    bool await_suspend(detail::Task::Frame frame) {
        detail::Task& task = *frame.promise().outermost;
        if (!task.stopped && mCondition()) return false;
        NextFrame().await_suspend(frame);
        task.condition = [](void* state) -> bool { return (*static_cast<Condition*>(state))(); };
        task.conditionState = &mCondition;
        return true;
    }
    void await_resume() const {}

private:
    Condition mCondition;
};

template <class Condition> auto While(Condition condition) {
    return Until([condition = std::move(condition)]() mutable { return !condition(); });
}

namespace detail {

template <class T>
concept CapturingLambda = !std::is_empty_v<T> && requires { &T::operator(); };

template <class... Parameters> constexpr bool kSafeInRoutine = true;

/// The first may be a reference, since that is how a member function's object arrives.
template <class First, class... Rest>
constexpr bool kSafeInRoutine<First, Rest...> =
    !CapturingLambda<std::remove_cvref_t<First>> && !(std::is_reference_v<Rest> || ...); // NOLINT(misc-redundant-*)

} // namespace detail
} // namespace engine

template <class... Parameters> struct std::coroutine_traits<engine::Routine, Parameters...> {
    static_assert(engine::detail::kSafeInRoutine<Parameters...>,
                  "references and captures would dangle at the first wait: take parameters by value");
    using promise_type = engine::detail::Task;
};
