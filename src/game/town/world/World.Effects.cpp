/*
 * Creates the town's effects from rows of the effect table. The building and resident variants
 * choose what an effect may be attached to, and `PlayEffect` does the rest: it picks the parent,
 * makes the instance and ties its sorting to the target. Collecting gold also sends coins flying
 * from the resident to the UI.
 */
#include "game/town/world/World.h"
#include "game/assets/EffectManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EffectRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/world/Pim.h"
#include "game/town/world/WorldEffectRenderer.h"
#include "game/ui/rewards/RewardFlight.h"

namespace game {
namespace {

constexpr int kCoinsOfEach = 4;

} // namespace

SceneObject* World::PlayEffect(int fxIndex, WorldObject& target, SceneObject* attachTarget) {
    const auto row = TableStore::GetNullableData<EffectTable>(fxIndex);
    if (!row || row->animEvent == 1) return nullptr; // Such a row belongs to an animation.
    // An effect hangs below the town itself unless its row asks to be attached and the caller has
    // named something to attach it to.
    SceneObject& parent = row->attach == 1 && attachTarget ? *attachTarget : Object();
    SceneObject* effect = EffectManager::Instance()->CreateInstance(fxIndex, &parent);
    if (!effect) return nullptr;
    if (auto* sorter = effect->Find<WorldEffectRenderer>()) sorter->SetTarget(target);
    EffectManager::SetOption(effect, fxIndex);
    return effect;
}

SceneObject* World::PlayBuildingEffect(BuildingSize size, int fxIndex, WorldObject& building) {
    SceneObject* effect = PlayEffect(fxIndex, building, building.Object().Parent());
    // A small building gets the effect at half size.
    if (effect) effect->SetScale(size == BuildingSize::Small ? 0.5f : 1);
    return effect;
}

SceneObject* World::PlayPimEffect(int fxIndex, WorldObject& target, SceneObject& attachTarget) {
    return PlayEffect(fxIndex, target, &attachTarget);
}

void World::PlayGoldGetEffect(std::span<const int64_t> pimIds) {
    for (const int64_t id : pimIds) {
        Pim* pim = GetPim(id);
        // Ids without a resident in the town are skipped, and the others still get their coins.
        if (!pim) continue;
        PlayEffect(PIM_GOLD_GET_FX, *pim, &pim->Object());
        const Vec2 from = WorldToUIPosition(pim->GetProduceGetButtonTarget().WorldPosition());
        WaitingReward(static_cast<int>(GoodsType::Gold), kCoinsOfEach).FlyFrom(from);
    }
}

} // namespace game
