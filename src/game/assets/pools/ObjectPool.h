#pragma once

#include "engine/scene/Prefab.h"
#include "game/frame/Game.h"

namespace game {

/// Keeps copies of one template ready, as inactive children of its object. A copy in use stays there unless its user
/// moves it. Going back ends the copy's life: every `Ref` to it turns false, and its routines, tweens and timers end.
class ObjectPoolBase : public Component {
    COMPONENT(ObjectPoolBase, Component); // Fields: mInitialSize, mPoolTemplate.

public:
    /// Makes `mInitialSize` copies, and from then on keeps no more than that idle. False without a template.
    bool Initialize();
    /// Further idle copies; the limit stays.
    void AddObject(int count);

    /// The copy that came back last, or a new one; active. `prepare` gets it just before that, to put it in place.
    /// Null without a template.
    SceneObject* GetObject(const Prepare& prepare = {});
    /// To whichever pool it is from: the same as `PuzzlePoolExtension::ReturnOrDestroy`.
    void ReturnObject(Ref<SceneObject> object);
    /// Takes back the copies in use that are still below this object.
    void Reset();

    enum class Template { Keep, Drop };
    /// Destroys the idle copies, and those in use that are still below this object.
    void Clear(Template what);

    /// The number of idle copies.
    int GetPoolCount() const { return static_cast<int>(mPoolStack.size()); }
    bool InvalidPoolTemplate() const { return !mPoolTemplate; }

protected:
    int mInitialSize = 0;
    Asset<Prefab> mPoolTemplate;

private:
    friend class PooledObject;

    SceneObject* CreateInstance();
    bool IsIdle(const SceneObject& copy) const;
    /// False if it has no room.
    bool TakeBack(SceneObject& copy);

    int mLimitSize = 5;
    std::vector<Link<SceneObject>> mPoolStack;
};

class ObjectPool : public ObjectPoolBase {
    COMPONENT(ObjectPool, ObjectPoolBase);

public:
    using ObjectPoolBase::Initialize;
    bool Initialize(int poolSize, Asset<Prefab> poolTemplate);
};

} // namespace game
