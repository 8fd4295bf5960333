#pragma once

// Delayed calls. They come in a later tick, after its tweens and before its routines. Unlike a routine they outlast
// the deactivation of their owner; they are dropped when that is destroyed or goes back to a pool.

#include "engine/core/Clock.h"
#include "engine/core/Ref.h"

#include <functional>
#include <string_view>
#include <vector>

namespace engine {

class Component;
class SceneObject;

/// Lets what is neither object nor component own delayed calls and tweens.
class Lifetime final : public Referable {
public:
    /// Drops all that it owns so far.
    void Renew() { BeginNewLife(); }
};

/// Names a delayed call.
class Timer {
public:
    Timer() = default;

    bool IsPending() const;
    void Cancel() const;

private:
    friend class Timers;

    explicit Timer(uint64_t number) : mNumber(number) {}

    uint64_t mNumber = 0;
};

/// The owner is an object, a component or a `Lifetime`.
Timer CallLater(Referable& owner, float seconds, Time time, std::function<void()> action);
/// Calls an operation of the component by its name, in game time.
Timer CallLater(Component& component, std::string_view operation, float seconds);
bool IsCallPending(const Component& component, std::string_view operation);
/// If no operation is named, all delayed calls of the owner are cancelled.
void CancelCalls(const Referable& owner, std::string_view operation = {});

/// What an object that waits for its destruction does meanwhile.
enum class Meanwhile { Hidden, Shown };
void DestroyLater(SceneObject& object, float seconds, Meanwhile meanwhile = Meanwhile::Hidden);

/// Keeps the delayed calls; use the functions above.
class Timers : public Service<Timers> {
public:
    struct Entry {
        Ref<Referable> owner; ///< Null once it has run or was cancelled.
        Deadline deadline;
        std::string_view operation;
        std::function<void()> action;
        uint64_t number = 0;
    };

    Timer Add(Entry entry);
    std::vector<Entry>& Entries() { return mEntries; }
    /// Runs the calls that are due, in the order in which they were asked for.
    void RunDue();

private:
    std::vector<Entry> mEntries;
    uint64_t mLastNumber = 0;
};

} // namespace engine
