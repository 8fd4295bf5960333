/*
 * Keeps calls that wait for a deadline and runs them once it is reached. Each entry joins an
 * owner, a deadline and an action, while a `Timer` holds only its entry's number and looks it up
 * on demand. Cancelling merely clears the owner and leaves the removal to `RunDue`, so an action
 * may cancel calls while the entries are being walked.
 */
#include "engine/motion/Timers.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"

#include <algorithm>

namespace engine {
namespace {

Timers::Entry* FindEntry(uint64_t number) {
    if (!Timers::Exists()) return nullptr;
    std::vector<Timers::Entry>& entries = Timers::Get().Entries();
    const auto found = std::ranges::find(entries, number, &Timers::Entry::number);
    // The pointer holds only until the next `Add`, which may move the entries. An empty `Timer`
    // has number 0 and finds nothing, as `Add` counts from 1.
    return found == entries.end() ? nullptr : &*found;
}

} // namespace

bool Timer::IsPending() const {
    const Timers::Entry* entry = FindEntry(mNumber);
    return entry && entry->owner;
}

void Timer::Cancel() const {
    if (Timers::Entry* entry = FindEntry(mNumber)) entry->owner = nullptr;
}

Timer CallLater(Referable& owner, float seconds, Time time, std::function<void()> action) {
    return Timers::Get().Add({owner, Clock::Get().After(seconds, time), {}, std::move(action)});
}

Timer CallLater(Component& component, std::string_view operation, float seconds) {
    const Operation* found = component.Type().FindOperation(operation);
    if (!found) {
        LogWarning("{} has no operation \"{}\" to call later.", component.Type().name, operation);
        return {};
    }
    // The bare reference will do, because `RunDue` calls this only while the owner, which is the
    // same component, is there.
    const auto call = [found, &component] { found->call(component, {}); };
    return Timers::Get().Add({component, Clock::Get().After(seconds, Time::Game), found->name, call});
}

bool IsCallPending(const Component& component, std::string_view operation) {
    return std::ranges::any_of(Timers::Get().Entries(), [&](const Timers::Entry& entry) {
        return entry.owner == &component && entry.operation == operation;
    });
}

void CancelCalls(const Referable& owner, std::string_view operation) {
    for (Timers::Entry& entry : Timers::Get().Entries()) {
        if (entry.owner == &owner && (operation.empty() || entry.operation == operation)) entry.owner = nullptr;
    }
}

void DestroyLater(SceneObject& object, float seconds, Meanwhile meanwhile) {
    constexpr float kShortest = 0.01f;
    if (meanwhile == Meanwhile::Hidden) object.SetActive(false);
    CallLater(object, seconds > 0 ? seconds : kShortest, Time::Game, [&object] { object.Destroy(); });
}

Timer Timers::Add(Entry entry) {
    entry.number = ++mLastNumber;
    mEntries.push_back(std::move(entry));
    return Timer(mLastNumber);
}

void Timers::RunDue() {
    // By index, and each action is taken out first, since it may add entries.
    for (size_t i = 0, count = mEntries.size(); i < count; ++i) {
        // An entry without an owner goes on from here, so that its action is let go without being
        // run.
        if (mEntries[i].owner && !Clock::Get().Reached(mEntries[i].deadline)) continue;
        const std::function<void()> action = std::exchange(mEntries[i].action, nullptr);
        if (std::exchange(mEntries[i].owner, nullptr) && action) action();
    }
    // An entry that was cancelled after the loop had passed it still has its action, and goes in
    // the next run.
    std::erase_if(mEntries, [](const Entry& entry) { return !entry.owner && !entry.action; });
}

} // namespace engine
