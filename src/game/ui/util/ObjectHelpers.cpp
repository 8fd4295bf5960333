/*
 * Loads templates by path, makes objects from them, and defers calls. A missing template passes
 * through as null, so callers need to check.
 */
#include "game/ui/util/ObjectHelpers.h"

#include "engine/motion/Timers.h"
#include "game/assets/EffectManager.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/ui/widgets/UIStandardItem.h"

namespace game::UIUtils {

UIStandardItem* CreateItem(SceneObject& parent) {
    const auto prefab = ResourcesManager::LoadBundle<Prefab>("ui/prefabs/support/standard_item.prefab");
    return prefab ? Instantiate<UIStandardItem>(*prefab, &parent) : nullptr;
}

SceneObject* GetAlramBossCharacter(int blockIndex) {
    // Goes through the loader below, so an early load and this one ask for the same path: block 3
    // gives "boss_3.prefab".
    const Asset<Prefab> prefab = LoadAlramBossCharacter(blockIndex);
    return prefab ? &Instantiate(*prefab, nullptr) : nullptr;
}

Asset<Prefab> LoadAlramBossCharacter(int blockIndex) {
    return ResourcesManager::LoadBundle<Prefab>(
        fmt::format("ui/prefabs/characters/boss_warning/boss_{}.prefab", blockIndex));
}

void DelayUnScaledTime(float seconds, std::function<void()> callback) {
    // The manager owns the timer. Without it, or without a callback, nothing is scheduled.
    EffectManager* owner = EffectManager::Instance();
    if (owner && callback) CallLater(*owner, seconds, Time::Real, std::move(callback));
}

} // namespace game::UIUtils
