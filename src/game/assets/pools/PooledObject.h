#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

class ObjectPoolBase;

/// Marks an object as borrowed: it is no part of whatever it hangs on, and leaves when that does.
class PooledObject : public Component {
    COMPONENT(PooledObject, Component);

public:
    bool IsIdle() const;
    /// False if it has no pool, or that is full; it then belongs to none any more.
    bool GoBack();

    Link<ObjectPoolBase> pool;
};

/// How anything leaves that may be from a pool.
namespace PuzzlePoolExtension {

bool IsPoolObject(Ref<SceneObject> object);
/// Ends its life, after that of all that is borrowed below it. Without a pool that has room for it,
/// it is hidden at once and destroyed a moment later.
void ReturnOrDestroy(Ref<SceneObject> object);
/// All that is borrowed below it, hidden or not.
void ReturnPooledChildren(const SceneObject& parent);

} // namespace PuzzlePoolExtension
} // namespace game
