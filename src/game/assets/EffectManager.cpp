/*
 * Turns indices of the effect table into scene objects. GetResource loads and keeps the templates,
 * and Initialize and LoadForStage call it early to fill that store. GetPoolOrInstanceObject takes
 * an effect from its pool if there is one, otherwise builds it from the template, and then applies
 * sound and lifetime. Clear ends the pools and drops part of the templates, so a stage's pools and
 * templates have to be set up again after it.
 */
#include "game/assets/EffectManager.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/AutoKill.h"
#include "game/assets/pools/PooledObject.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EffectRows.h"
#include "game/tables/rows/SkillRows.h"

namespace game {
namespace {

RowRef<EffectTable> RowOf(int index) {
    // Index 0 stands for no effect, so it gets null without a search of the table.
    return index == 0 ? nullptr : TableStore::GetNullableData<EffectTable>(index);
}

} // namespace

DESCRIBE(EffectManager) {}

void EffectManager::Initialize() {
    // Emptied first, so that templates loaded under the earlier tables aren't reused.
    mTemplates.clear();
    for (const int index : GameTableManager::Instance()->PreLobbyLoading()) GetResource(index);
    for (const RowRef<EffectTable>& row : TableStore::Rows<EffectTable>()) {
        if (row->poolCount > 0 && row->be <= 0) GetResource(row->index);
    }
}

Routine EffectManager::LoadForStage() {
    constexpr int kInEachFrame = 4;
    for (int loaded = 0; const int index : GameTableManager::Instance()->PreStageLoading()) {
        GetResource(index);
        // Spreads the loading out: with 10 effects it waits after the 4th and the 8th, and the
        // last 2 end the routine.
        if (++loaded % kInEachFrame == 0) co_await NextFrame();
    }
}

Asset<Prefab> EffectManager::GetResource(int index) {
    EffectManager* manager = Instance();
    const RowRef<EffectTable> row = RowOf(index);
    if (!manager || !row) return nullptr;
    // The exchange stores the current release count and compares the old one with it. If 2 was
    // stored and the count is now 3, the templates are dropped once and the next call finds 3 on
    // both sides.
    if (std::exchange(manager->mReleaseCount, AssetBundleManager::ReleaseCount()) != AssetBundleManager::ReleaseCount())
        manager->mTemplates.clear();
    Asset<Prefab>& prefab = manager->mTemplates[index];
    // A failed load leaves an empty entry, so the next call for this index tries again.
    if (!prefab) {
        prefab = ResourcesManager::LoadCache<Prefab>("effects/prefabs/" + row->fxResource, OriginOf(row->bundle == 1));
    }
    return prefab;
}

SceneObject* EffectManager::GetPoolOrInstanceObject(int index, SceneObject* parent) {
    EffectPool* pool = GetPool(index);
    SceneObject* effect = pool ? pool->GetObject() : CreateInstance(index, parent);
    // Runs for pooled effects too, so each showing plays the sound and sets the lifetime again.
    SetOption(effect, index);
    return effect;
}

SceneObject* EffectManager::CreateInstance(int index, SceneObject* parent) {
    SceneObject* effect = SceneObjectFactory::CreateObejct(GetResource(index), OrOwn(parent));
    if (effect) effect->GetOrAdd<PooledObject>();
    return effect;
}

void EffectManager::SetOption(Ref<SceneObject> effect, int index) {
    const RowRef<EffectTable> row = RowOf(index);
    if (!effect || !row) return;
    if (row->fxSound > 0) SoundManager::PlaySound(row->fxSound);
    // With a lifetime of 0 nothing is set here, and the effect stays until something else removes
    // it. GetOrAdd keeps a reused effect from gaining a second timer.
    if (row->lifeTime > 0) effect->GetOrAdd<AutoKillPooled>().time = row->lifeTime;
}

SceneObject* EffectManager::CreateSkillEffectPrefab(int index, SceneObject* parent) {
    const auto row = TableStore::GetNullableData<SkillDirectingTable>(index);
    if (index == 0 || !row) return nullptr;
    const auto prefab = ResourcesManager::LoadBundle<Prefab>("characters/" + row->resourcePath);
    SceneObject* scene = SceneObjectFactory::CreateObejct(prefab, OrOwn(parent));
    if (!scene) return nullptr;
    scene->SetName(std::to_string(index));
    // Undoes the parent's scale: a scene that comes out at 0.5 in the world gets 2, which makes 1
    // if its own scale was 1. A world scale of 0 is left alone, as it can't be divided by.
    if (const float inherited = scene->WorldScale().x; inherited != 0) scene->SetScale(1 / inherited);
    scene->SetActive(true);
    return scene;
}

void EffectManager::AddPool(int index, SceneObject* parent) {
    if (const RowRef<EffectTable> row = RowOf(index)) AddPool(OrOwn(parent), row->poolCount, index);
}

void EffectManager::AddPool(SceneObject& parent, int count, int index) {
    // A second request for the same effect changes nothing, even with a larger count or another
    // parent.
    if (count < 1 || GetPool(index)) return;
    EffectPool& pool = SceneObject::Create(std::to_string(index), &parent).Add<EffectPool>();
    pool.Initialize(count, index);
    mEffectPool[index] = pool;
}

EffectPool* EffectManager::GetPool(int index) const {
    const auto found = mEffectPool.find(index);
    // An entry can outlive its pool when the parent is destroyed. The link then gives null, and
    // AddPool may put a new pool in its place.
    return found != mEffectPool.end() ? found->second.Get() : nullptr;
}

void EffectManager::Clear() {
    // The map is emptied before the pools are destroyed, so a lookup made meanwhile finds none of
    // them.
    for (const auto& [index, pool] : std::exchange(mEffectPool, {})) {
        if (!pool) continue;
        pool->Clear(ObjectPoolBase::Template::Drop);
        pool->Object().Destroy();
    }
    std::erase_if(mTemplates, [](const auto& indexed) {
        const RowRef<EffectTable> row = RowOf(indexed.first);
        // Templates whose row has left the table go as well. The others stay loaded for the next
        // use.
        return !row || (row->be > 0 && row->fe <= 0);
    });
}

} // namespace game
