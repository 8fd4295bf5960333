#include "game/assets/pools/PooledObject.h"

#include "engine/core/Describe.h"
#include "game/assets/pools/ObjectPool.h"
#include "game/packages/SceneObjectFactory.h"

namespace game {
namespace {

/// True if a pool has taken it.
bool Leave(SceneObject& object) {
    PuzzlePoolExtension::ReturnPooledChildren(object);
    object.EndLife();
    PooledObject* marker = object.Find<PooledObject>();
    return marker && marker->GoBack();
}

/// The topmost only: each sees to those below it.
void FindBorrowed(const SceneObject& parent, std::vector<Ref<SceneObject>>& found) {
    for (SceneObject& child : parent.Children()) {
        const PooledObject* marker = child.Find<PooledObject>();
        if (!marker) FindBorrowed(child, found);
        else if (!marker->IsIdle()) found.emplace_back(child);
    }
}

} // namespace

DESCRIBE(PooledObject) {}

bool PooledObject::IsIdle() const {
    return pool && pool->IsIdle(Object());
}

bool PooledObject::GoBack() {
    if (pool && pool->TakeBack(Object())) return true;
    pool = nullptr;
    return false;
}

bool PuzzlePoolExtension::IsPoolObject(Ref<SceneObject> object) {
    const PooledObject* marker = object ? object->Find<PooledObject>() : nullptr;
    return marker && marker->pool;
}

void PuzzlePoolExtension::ReturnOrDestroy(Ref<SceneObject> object) {
    SceneObject* leaving = object.Get();
    if (!leaving || Leave(*leaving)) return;
    leaving->GetOrAdd<PooledObject>(); // In case that its parent leaves first.
    SceneObjectFactory::DestroyObejct(leaving);
}

void PuzzlePoolExtension::ReturnPooledChildren(const SceneObject& parent) {
    std::vector<Ref<SceneObject>> borrowed;
    FindBorrowed(parent, borrowed);
    for (const Ref<SceneObject> each : borrowed) {
        // At once, since a delayed destruction would be dropped when the parent's life ends.
        if (SceneObject* child = each.Get(); child && !Leave(*child)) child->Destroy();
    }
}

} // namespace game
