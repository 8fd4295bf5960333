/*
 * Keeps pools, originals and parents in three maps that use the same kind of number but are filled
 * separately. An object finds its way back to a pool through its name, so it must be named with
 * the pool's number. Links to destroyed objects turn null, and are checked before use.
 */
#include "game/frame/spare/PoolController.h"

#include "engine/core/Text.h"

namespace game {

SceneObject* PoolController::GetPoolUse(int index) {
    // `operator[]` would create a missing pool, hence the check first.
    return mPoolDic.contains(index) ? mPoolDic[index].Use().Get() : nullptr;
}

void PoolController::Collect(SceneObject& object) {
    const std::optional<int> index = ParseNumber<int>(object.Name());
    if (!index || !mPoolDic.contains(*index)) return;
    object.EndLife();
    mPoolDic[*index].Collect(object);
}

void PoolController::AddResource(int index, SceneObject* original) {
    if (original) mResourceDic.try_emplace(index, original);
}

SceneObject* PoolController::GetResource(int index) {
    // Adds an empty link for an unknown number; it is erased again just as a dead one is, and
    // `AddResource` can then fill that number.
    SceneObject* original = mResourceDic[index].Get();
    if (!original) mResourceDic.erase(index);
    return original;
}

SceneObject& PoolController::GetParentObject(std::string_view parentName, int index) {
    // Found by number alone: `parentName` counts only when the parent is made, or made anew after
    // its destruction.
    Link<SceneObject>& parent = mParentDic[index];
    if (!parent) parent = SceneObject::Create(fmt::format("{}/{}", parentName, index), mHome.Get());
    return *parent;
}

void PoolController::GiveBackParent(SceneObject& object, std::string_view parentName, int index) {
    object.SetParent(&GetParentObject(parentName, index), Placement::KeepWorld);
}

void PoolController::AllDestoryObject() {
    const auto destroy = [](Link<SceneObject> object) {
        if (object) object->Destroy();
    };
    // The map is emptied before anything is destroyed, so a call back into this class meanwhile
    // finds no pools.
    for (const auto& [index, pool] : std::exchange(mPoolDic, {})) {
        for (int i = pool.GetAvailableCount() - 1; i >= 0; --i) destroy(pool.GetAvailableObject(i));
        for (int i = pool.GetUsedCount() - 1; i >= 0; --i) destroy(pool.GetUsedObject(i));
    }
}

void PoolController::Clear() {
    AllDestoryObject();
    mResourceDic.clear();
    mParentDic.clear();
}

} // namespace game
