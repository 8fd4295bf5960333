/*
 * Holds a map from effect numbers to pools and hands out effects from it. Preparing and fetching
 * both go through `AddPool`, so an effect that was not prepared gets its pool when it is first
 * asked for. Pools and single instances are created under this component's own object.
 */
#include "game/puzzle/board/grid/FxPools.h"

#include "engine/core/Describe.h"
#include "game/assets/EffectManager.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/EffectRows.h"

namespace game {

DESCRIBE(FxPools) {}

void FxPools::Initialize() {
    for (const int index : {RainbowTrailFx, RainbowMatchFx, RainbowReadyFx, BlockWDraggingFx, BlockHDraggingFx,
                            BlockExplosionLocked, BlockExplosionDark, DarkLiftFx, MergeFx, MissileTrailFx}) {
        AddPool(index);
    }
    for (const RowRef<BlockData>& block : TableStore::Rows<BlockData>()) {
        if (IsSpecialBlock(*block)) AddPoolsOf(*block);
    }
}

void FxPools::AddPoolsOf(const BlockData& block) {
    AddPool(block.genFX);
    // Pointers, because a braced list of the vectors themselves would copy them. Effects shared
    // between blocks are no problem, since `AddPool` makes each pool once.
    for (const std::vector<int>* effects : {&block.damageFX, &block.explodeFX, &block.transitionFX}) {
        for (const int index : *effects) AddPool(index);
    }
}

void FxPools::Reset() {
    PuzzlePoolExtension::ReturnPooledChildren(Object());
}

EffectPool* FxPools::AddPool(int effectIndex) {
    // The number is entered before it is known whether a pool can be made. After a refusal the
    // empty link stays, so later calls answer null without looking up the row and template again.
    const auto [entry, isNew] = mPools.try_emplace(effectIndex);
    if (!isNew) return entry->second.Get();
    const auto row = TableStore::GetNullableData<EffectTable>(effectIndex);
    if (!row || row->poolCount < 1 || !EffectManager::GetResource(effectIndex)) return nullptr;
    entry->second = SceneObject::Create(std::to_string(effectIndex), &Object()).Add<EffectPool>();
    entry->second->Initialize(row->poolCount, effectIndex);
    return entry->second.Get();
}

SceneObject* FxPools::GetPoolOrInstanceObject(int effectIndex, Vec2 position) {
    const auto place = [position](SceneObject& effect) { effect.SetWorldPosition(position); };
    if (EffectPool* pool = AddPool(effectIndex)) return pool->GetObject(place);
    // Without a pool, each call creates a new object.
    SceneObject* effect = EffectManager::Instance()->CreateInstance(effectIndex, &Object());
    if (effect) place(*effect);
    return effect;
}

} // namespace game
