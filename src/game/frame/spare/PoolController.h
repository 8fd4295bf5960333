#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/PoolList.h"

#include <map>

namespace game {

/// For test scenes: pools of scene objects by number, each with an original to copy and a parent to rest under.
class PoolController {
public:
    /// The pools' parents are made under `home`.
    explicit PoolController(SceneObject& home) : mHome(home) {}

    void AddPool(int index, SceneObject& object) { mPoolDic[index].Add(object); }
    /// Null when that pool is missing or empty.
    SceneObject* GetPoolUse(int index);
    /// Deactivates the object and takes it back, if its name is the number of a pool.
    void Collect(SceneObject& object);

    /// The first original of a number stays.
    void AddResource(int index, SceneObject* original);
    /// One that was destroyed is forgotten.
    SceneObject* GetResource(int index);

    /// Made on first use, as "parentName/index".
    SceneObject& GetParentObject(std::string_view parentName, int index);
    void GiveBackParent(SceneObject& object, std::string_view parentName, int index);

    void AllDestoryObject();
    /// Also forgets originals and parents.
    void Clear();

private:
    Ref<SceneObject> mHome;
    std::map<int, PoolList<Link<SceneObject>>> mPoolDic;
    std::map<int, Link<SceneObject>> mResourceDic;
    std::map<int, Link<SceneObject>> mParentDic;
};

} // namespace game
