/*
 * Keeps a component's state in step with its object and its own switches. UpdateRunning works out
 * anew whether it should run, and calls hooks and the world's lists only when that changes, so it
 * can be called at any time.
 */
#include "engine/scene/Component.h"

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

namespace engine {

DESCRIBE(Component) {
    type.Field("enabled", &Component::mEnabled);
}

void Component::SetEnabled(bool enabled) {
    mEnabled = enabled;
    if (mObject) UpdateRunning();
}

void Component::Destroy() {
    if (std::exchange(mDestroyed, true)) return;
    // mDestroyed is already set, so this stops the routines and, if it was running, calls
    // OnDeactivated.
    UpdateRunning();
    Withdraw();
    if (mObject->IsInWorld()) World::Get().mDoomedComponents.push_back(this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    if (mObject->IsActive() && !mDestroyed) return mRoutines.Start(std::move(routine));
    LogWarning("{} can't start a routine: \"{}\" is not active.", Type().name, mObject->Name());
    return {};
}

void Component::CreateIfDue() {
    if (mStage != Stage::New || mDestroyed || !mObject->IsActive()) return;
    // Creating ranks below Created, so the component can't start to run from within OnCreated.
    mStage = Stage::Creating;
    OnCreated();
    mStage = Stage::Created;
}

void Component::UpdateRunning() {
    if (mDestroyed || !mObject->IsActive()) StopAllRoutines();

    const bool runs = mStage >= Stage::Created && mEnabled && !mDestroyed && mObject->IsActive();
    // mRunning changes before the hooks, so a nested call from one of them compares with the new
    // state.
    if (runs == std::exchange(mRunning, runs)) return;
    if (Hears(Hook::Moved)) mObject->CountWatcher(runs ? 1 : -1);
    if (runs) {
        World::Get().Enlist(*this);
        OnActivated();
    } else {
        World::Get().Delist(*this);
        OnDeactivated();
    }
}

} // namespace engine
