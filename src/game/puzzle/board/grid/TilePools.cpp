/*
 * Hands out piece objects from pools that are keyed by resource name and hang as children under
 * this object. A level's colours and the special blocks get their pools up front; other blocks get
 * one at the first request, which then includes loading the prefab. Reset returns the objects but
 * keeps the pools, so a later level finds them ready.
 */
#include "game/puzzle/board/grid/TilePools.h"

#include "engine/core/Describe.h"
#include "game/assets/pools/ObjectPool.h"
#include "game/assets/pools/PooledObject.h"
#include "game/packages/ResourceUtils.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/GameTableManager.h"

namespace game {

DESCRIBE(TilePools) {}

void TilePools::Initialize(const Level& level) {
    for (const BlockColor color : level.availableColors) {
        const RowRef<BlockData> block = GameTableManager::Instance()->GetBlockDataByColor(color);
        if (block) AddPool(block->poolCount, block->resource);
    }
    for (const RowRef<BlockData>& block : TableStore::Rows<BlockData>()) {
        if (IsSpecialBlock(*block) && block->poolCount > 0) AddPool(block->poolCount, block->resource);
    }
}

void TilePools::Reset() {
    PuzzlePoolExtension::ReturnPooledChildren(Object());
}

ObjectPool* TilePools::AddPool(int poolCount, std::string_view resource) {
    // Blocks that share a resource share one pool, and its size comes from whichever asked first.
    if (const auto found = mPools.find(resource); found != mPools.end()) return found->second.Get();
    Asset<Prefab> prefab =
        ResourcesManager::LoadBundle<Prefab>(fmt::format("{}/{}.prefab", ResourceUtils::TILE_PREFABS, resource));
    if (!prefab) return nullptr;
    auto& pool = SceneObject::Create(std::string(resource), &Object()).Add<ObjectPool>();
    // A row may give a count of 0, but a pool made on request starts with at least 1.
    pool.Initialize(std::max(poolCount, 1), std::move(prefab));
    mPools.emplace(resource, pool);
    return &pool;
}

SceneObject* TilePools::GetPoolOrAddObject(std::string_view resource) {
    ObjectPool* pool = AddPool(1, resource);
    return pool ? pool->GetObject() : nullptr;
}

SceneObject* TilePools::GetPoolOrInstanceObject(int blockID) {
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockID);
    ObjectPool* pool = block ? AddPool(block->poolCount, block->resource) : nullptr;
    return pool ? pool->GetObject() : nullptr;
}

} // namespace game
