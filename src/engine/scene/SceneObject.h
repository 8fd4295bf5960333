#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Survivors.h"

#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// Whether a search also looks at objects that are not active.
enum class Inactive { Skip, Include };
enum class Depth { Children, Descendants };

/// What happens to an object that is put under another parent.
enum class Placement {
    Reset,     ///< It sits at the parent's origin, unturned and unscaled.
    KeepWorld, ///< It stays where it is seen.
    KeepLocal, ///< It keeps its own position, rotation and scale.
};

/// A node of the scene graph: a place, children, and components that do the work.
class SceneObject final : public Referable {
public:
    /// An active, empty object; under a parent it takes that one's layer.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    /// An object outside the world, which is never active and runs no hooks. Build it up, then `Adopt` it.
    static std::unique_ptr<SceneObject> MakeDetached(std::string name);
    /// Puts a detached tree under `parent` (null: among the roots), where it comes to life all at once.
    static SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent);
    /// Makes roots of the children of a detached object. All are in the world before the first hook runs.
    static void AdoptChildrenAsRoots(std::unique_ptr<SceneObject> holder);

    /// Deactivates it and all below it; from here on they test as gone. The memory lasts to the end of the tick.
    void Destroy();
    void DestroyChildren();
    bool IsDestroyed() const { return mDestroyed; }
    /// For going back to a pool: deactivates it, and every `Ref` to it or to anything below it turns false.
    void EndLife();

    const std::string& Name() const { return mName; }
    void SetName(std::string name) { mName = std::move(name); }
    const std::string& Tag() const { return mTag; }
    void SetTag(std::string tag) { mTag = std::move(tag); }
    Layer GetLayer() const { return mLayer; }
    void SetLayer(Layer layer);
    void SetLayerWithDescendants(Layer layer);

    /// It and all its parents are switched on.
    bool IsActive() const { return mActive; }
    bool IsActiveSelf() const { return mActiveSelf; }
    void SetActive(bool active);
    bool IsInWorld() const { return mInWorld; }

    /// Counts for roots only.
    bool SurvivesSceneChange() const { return mSurvivesSceneChange; }
    void KeepAcrossScenes() { Root().mSurvivesSceneChange = true; }

    // Family

    /// Null for a root.
    SceneObject* Parent() const { return mParent && !mParent->IsWorldItself() ? mParent : nullptr; }
    SceneObject& Root();
    /// It becomes the last child; null makes it a root.
    void SetParent(SceneObject* parent, Placement placement);
    /// True for itself, too.
    bool IsWithin(const SceneObject& ancestor) const;
    Survivors<SceneObject> Children() const { return Survivors(mChildren); }
    void SetSiblingIndex(int index);
    /// By name or by path "a/b"; inactive ones count. All children of an object are tried before any grandchild.
    SceneObject* FindChild(std::string_view path, Depth depth) const;

    // Place. Angles are degrees, counter-clockwise.

    Vec2 Position() const { return mPosition; }
    float Rotation() const { return mRotation; }
    Vec2 Scale() const { return mScale; }
    void SetPosition(Vec2 position) { Change(mPosition, position); }
    void SetRotation(float degrees) { Change(mRotation, degrees); }
    void SetScale(Vec2 scale) { Change(mScale, scale); }
    void SetScale(float scale) { SetScale({scale, scale}); }

    Transform ToParent() const { return Transform::From(mPosition, mRotation, mScale); }
    const Transform& ToWorld() const {
        if (mStale) UpdateToWorld();
        return mToWorld;
    }
    Vec2 WorldPosition() const { return ToWorld().origin; }
    float WorldRotation() const;
    Vec2 WorldScale() const;
    void SetWorldPosition(Vec2 position);
    void SetWorldRotation(float degrees);

    // Components. A search also finds derived classes, and interfaces.

    /// On an active object its creation hook runs inside this call.
    template <class T, class... Args> T& Add(Args&&... args) {
        return static_cast<T&>(Attach(Component::Make<T>(std::forward<Args>(args)...)));
    }
    /// Adds a component of a described type, whose `make` must be set.
    Component& Add(const TypeInfo& type);
    Survivors<Component> Components() const { return Survivors(mComponents); }

    template <class T> T* Find() const {
        for (Component& component : Components()) {
            if (T* found = dynamic_cast<T*>(&component)) return found;
        }
        return nullptr;
    }
    /// As `Find`, but the component must be there.
    template <class T> T& Get() const {
        T* found = Find<T>();
        ASSERT(found);
        return *found;
    }
    template <class T> T& GetOrAdd() {
        T* found = Find<T>();
        return found ? *found : Add<T>();
    }
    /// The first on this object or below it, depth first.
    template <class T> T* FindBelow(Inactive inactive) const {
        if (inactive == Inactive::Skip && !mActive) return nullptr;
        if (T* found = Find<T>()) return found;
        for (const SceneObject& child : Children()) {
            if (T* found = child.FindBelow<T>(inactive)) return found;
        }
        return nullptr;
    }
    /// The nearest on this object or its parents.
    template <class T> T* FindAbove(Inactive inactive) const {
        for (const SceneObject* object = this; object; object = object->Parent()) {
            if (inactive == Inactive::Skip && !object->mActive) continue;
            if (T* found = object->Find<T>()) return found;
        }
        return nullptr;
    }
    /// Calls `visit(T&)` for all on this object and below it, depth first.
    template <class T, class Visit> void ForEachBelow(Inactive inactive, Visit&& visit) const {
        if (inactive == Inactive::Skip && !mActive) return;
        for (Component& component : Components()) {
            if (T* found = dynamic_cast<T*>(&component)) visit(*found);
        }
        for (const SceneObject& child : Children()) child.ForEachBelow<T>(inactive, visit);
    }
    template <class T> std::vector<T*> FindAllBelow(Inactive inactive) const {
        std::vector<T*> all;
        ForEachBelow<T>(inactive, [&all](T& found) { all.push_back(&found); });
        return all;
    }

    /// Calls the operation on each component of this object that has it; false if none has.
    bool Send(std::string_view operation, const Argument& argument = {});
    /// The same for everything active here and below.
    void Broadcast(std::string_view operation, const Argument& argument = {});

private:
    friend class Component;
    friend class World;

    explicit SceneObject(std::string name) : mName(std::move(name)) {}

    bool IsWorldItself() const { return mInWorld && !mParent; }
    Component& Attach(std::unique_ptr<Component> component);
    std::unique_ptr<SceneObject> TakeFromParent();
    void Receive(std::unique_ptr<SceneObject> child);
    template <class Visit> void Walk(Visit&& visit);

    void UpdateActive();
    void SpreadActive(std::vector<Component*>& touched);
    static void RunHooksOfTouched(size_t first);

    template <class T> void Change(T& part, T value) {
        if (part == value) return;
        part = value;
        MarkMoved();
    }
    void MarkMoved();
    void TellWatchers();
    void CountWatcher(int change);
    void UpdateToWorld() const;

    bool mActiveSelf = true;
    bool mActive = false;
    bool mInWorld = false;
    bool mDestroyed = false;
    mutable Transform mToWorld;
    /// If an object is stale, so is all below it. One that has watchers never stays stale.
    mutable bool mStale = true;
    bool mSurvivesSceneChange = false;
    Layer mLayer;
    int mWatchers = 0; ///< Running components that hear `OnMoved`.
    Vec2 mPosition;
    float mRotation = 0;
    Vec2 mScale{1, 1};

    SceneObject* mParent = nullptr;
    std::vector<std::unique_ptr<SceneObject>> mChildren;
    std::vector<std::unique_ptr<Component>> mComponents;
    std::string mName;
    std::string mTag;
};

} // namespace engine
