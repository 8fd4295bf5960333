#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/core/TypeInfo.h"

#include <array>
#include <memory>

/// Stands first in a component that content can name; `DESCRIBE` (core/Describe.h) goes with it in the source file.
#define COMPONENT(Name, BaseName)                                                                                      \
                                                                                                                       \
public:                                                                                                                \
    const ::engine::TypeInfo& Type() const override {                                                                  \
        return StaticType();                                                                                           \
    }                                                                                                                  \
    DESCRIBED(Name, BaseName)

namespace engine {

class SceneObject;

/// The hooks that come again and again. A component is called only for those that its class overrides.
enum class Hook : uint8_t { FixedUpdate, Update, LateUpdate, BeforeDraw, Moved };

/// Something that a scene object does or shows. It *runs* while it is enabled and its object is active.
class Component : public Referable {
public:
    virtual const TypeInfo& Type() const { return StaticType(); }
    DESCRIBED(Component);

    SceneObject& Object() const { return *mObject; }

    bool IsEnabled() const { return mEnabled; }
    void SetEnabled(bool enabled);
    bool IsRunning() const { return mRunning; }
    /// Removes this component alone; see `SceneObject::Destroy`.
    void Destroy();
    bool IsDestroyed() const { return mDestroyed; }

    /// The routine ends for good when the object is deactivated or this is destroyed.
    /// On an inactive object nothing starts.
    RoutineHandle StartRoutine(Routine routine);
    void StopAllRoutines() { mRoutines.StopAll(); }

    // The hooks, in the order in which they come.

    /// Once, when its object is first active. Its fields are filled, and all its neighbours exist.
    virtual void OnCreated() {}
    /// Each time it begins to run.
    virtual void OnActivated() {}
    /// Once, before its first update.
    virtual void OnFirstFrame() {}
    /// Before each physics step: once for each `kTickSeconds` of game time.
    virtual void FixedUpdate() {}
    virtual void Update() {}
    virtual void LateUpdate() {}
    /// Once for each picture, so never in play without a screen: no rule may depend on it.
    virtual void BeforeDraw() {}
    /// Each time it ceases to run.
    virtual void OnDeactivated() {}
    /// At the end of the tick in which it was destroyed, if it was ever created. Its `Link`s hold once more.
    virtual void OnDestroyed() {}

    /// While it runs: its object's place in the world, or its layer, has changed. Only take note here.
    virtual void OnMoved() {}
    /// An animation has written to its described fields.
    virtual void OnFieldsChanged() {}
    virtual void OnApplicationPause() {}
    virtual void OnApplicationResume() {}
    /// The game is ending; all managers still exist.
    virtual void OnApplicationQuit() {}

    /// Asked once while a template loads, of its prototype, with all fields and links filled. Each sentence that it
    /// adds is reported with the file and line of this component.
    virtual void CheckTemplate(std::vector<std::string>& /*complaints*/) const {}

    /// A component that belongs to no object yet. `SceneObject::Add` is the usual way.
    template <class T, class... Args> static std::unique_ptr<T> Make(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        // A hook that T inherits from here has this type; one that it overrides has another, or is private.
        using Inherited = void (Component::*)();
        constexpr bool kInheritsFixedUpdate = requires { Inherited{&T::FixedUpdate}; };
        constexpr bool kInheritsUpdate = requires { Inherited{&T::Update}; };
        constexpr bool kInheritsLateUpdate = requires { Inherited{&T::LateUpdate}; };
        constexpr bool kInheritsBeforeDraw = requires { Inherited{&T::BeforeDraw}; };
        constexpr bool kInheritsOnMoved = requires { Inherited{&T::OnMoved}; };
        static_cast<Component&>(*component).mHears = {!kInheritsFixedUpdate, !kInheritsUpdate, !kInheritsLateUpdate,
                                                      !kInheritsBeforeDraw, !kInheritsOnMoved};
        return component;
    }

private:
    friend class SceneObject;
    friend class World;

    enum class Stage : uint8_t { New, Creating, Created, PastFirstFrame };
    static constexpr size_t kListedHooks = static_cast<size_t>(Hook::Moved);

    bool Hears(Hook hook) const { return mHears[static_cast<size_t>(hook)]; }
    // Each brings the component in line with its object, whatever hooks have done to that meanwhile.
    void CreateIfDue();
    void UpdateRunning();

    std::array<bool, kListedHooks + 1> mHears{};
    Stage mStage = Stage::New;
    bool mEnabled = true;
    bool mRunning = false;
    bool mDestroyed = false;
    SceneObject* mObject = nullptr;
    RoutineOwner mRoutines;
    std::array<uint32_t, kListedHooks> mPlaceInWorld{};
};

} // namespace engine
