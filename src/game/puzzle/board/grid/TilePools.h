#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"

#include <map>

namespace game {

class ObjectPool;

/// Keeps the objects of pieces ready, in one pool for each template of "tiles/prefabs". Its units are UI units.
/// Where a row or template is missing, each answers null.
class TilePools final : public Component {
    COMPONENT(TilePools, Component);

public:
    /// Pools for the level's colours and for all special blocks.
    void Initialize(const Level& level);
    /// Takes back all that is in use.
    void Reset();

    /// A pool that exists stays as it is.
    ObjectPool* AddPool(int poolCount, std::string_view resource);
    SceneObject* GetPoolOrAddObject(std::string_view resource);
    /// The pool of a block that has none yet keeps as many as its row says.
    SceneObject* GetPoolOrInstanceObject(int blockID);

private:
    std::map<std::string, Link<ObjectPool>, std::less<>> mPools;
};

} // namespace game
