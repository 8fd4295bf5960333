#pragma once

#include "engine/scene/World.h"
#include "game/frame/Singleton.h"

namespace game {

/// What all `MonoSingleton`s share.
class ManagerComponent : public Component {
public:
    using Callback = std::function<void()>;

    /// True lets it die with its scene; the next `Instance` then makes a fresh one.
    virtual bool IsDestroy() const { return false; }

    // A delay of 0 calls at once. The call is dropped when the manager's object is deactivated first.
    void DelayAction(float seconds, Callback callback) { Delay(seconds, Time::Game, std::move(callback)); }
    void RealTimeDelayAction(float seconds, Callback callback) { Delay(seconds, Time::Real, std::move(callback)); }
    /// After anything that a routine can wait for: `DelayAction(EndOfFrame(), ...)`.
    template <class Wait>
        requires std::is_class_v<Wait>
    void DelayAction(Wait wait, Callback callback) {
        if (callback) StartRoutine(DelayCoroutine(std::move(wait), std::move(callback)));
    }

protected:
    /// On an object of its own, named after it.
    static Component& MakeManager(const TypeInfo& type);
    /// Keeps it across scenes if it wants that, and has it end in its turn at quit.
    void BeginAsManager();

private:
    void Delay(float seconds, Time time, Callback callback);

    template <class Wait> static Routine DelayCoroutine(Wait wait, Callback callback) {
        co_await wait;
        callback();
    }
};

/// The base of a manager that needs hooks or routines:
///
///     class SoundManager : public MonoSingleton<SoundManager> {
///         COMPONENT(SoundManager, Component);
template <class T> class MonoSingleton : public ManagerComponent {
public:
    /// The active one in the scene, or else a new one on an object of its own, "_SoundManager".
    /// Null once it has ended at quit: check in destructors, `OnDeactivated` and `OnDestroyed`.
    static T* Instance() {
        if (!sInstance && MayMakeManagers()) FindOrMake();
        return sInstance.Get();
    }
    /// Whether `Instance` has been asked for in this run, and would not answer null. Never makes one.
    static bool IsInstance() { return sInstance || (sAskedFor && MayMakeManagers()); }

private:
    static void FindOrMake() {
        static_assert(std::same_as<typename T::Self, T>, "a manager needs COMPONENT and DESCRIBE");
        T* manager = engine::World::Get().FindFirst<T>(Inactive::Skip);
        if (!manager) manager = static_cast<T*>(&MakeManager(T::StaticType()));
        sInstance = manager;
        if (!std::exchange(sAskedFor, true)) Engine::Get().AtQuit([] { sAskedFor = false; });
        manager->BeginAsManager();
    }

    static inline Link<T> sInstance;
    static inline bool sAskedFor = false;
};

} // namespace game
