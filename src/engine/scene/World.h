#pragma once

#include "engine/core/Service.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// All scene objects, and the calling of their hooks. `Engine::Tick` says in which order.
class World : public Service<World> {
public:
    World();
    ~World();

    Survivors<SceneObject> Roots() const { return mTop->Children(); }
    /// Inactive roots count.
    SceneObject* FindRoot(std::string_view name) const;
    /// The first active one, depth first.
    SceneObject* FindWithTag(std::string_view tag) const;
    template <class T> T* FindFirst(Inactive inactive) const { return mTop->FindBelow<T>(inactive); }
    template <class T> std::vector<T*> FindAll(Inactive inactive) const { return mTop->FindAllBelow<T>(inactive); }

    /// Counts how often an object has changed its parent, its place among its siblings or its layer.
    uint64_t Rearrangements() const { return mRearrangements; }

    /// Calls one of the recurring hooks of all running components, in the order in which they began to run.
    void Run(Hook hook);
    /// Calls one of the `OnApplication...` hooks of all components that were created and are active.
    void Tell(void (Component::*hook)());
    /// Ends and frees what was destroyed.
    void Bury();
    /// Destroys and buries everything, newest first.
    void Clear();

private:
    friend class Component;
    friend class SceneObject;

    /// A delisted component leaves a null behind, so that hooks may come and go while the list is walked.
    struct HookList {
        std::vector<Component*> components;
        size_t gaps = 0;
    };

    SceneObject& Top() const { return *mTop; }
    void Enlist(Component& component);
    void Delist(Component& component);
    void CloseGaps(size_t hook);
    void RunFirstFrames();
    void SayFarewell(SceneObject& object);
    void SayFarewell(Component& component);

    std::unique_ptr<SceneObject> mTop; ///< The unseen parent of all roots.
    uint64_t mRearrangements = 0;
    std::array<HookList, Component::kListedHooks> mLists;
    std::vector<Link<Component>> mBeforeFirstFrame;
    std::vector<Component*> mTouched;
    std::vector<SceneObject*> mDoomedObjects;
    std::vector<Component*> mDoomedComponents;
};

} // namespace engine
