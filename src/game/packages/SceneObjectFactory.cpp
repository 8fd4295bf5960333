/*
 * Turns prefabs into scene objects and removes them again after a delay. Creation by path loads
 * the prefab and hands it to one of the two overloads that place the new object. Removal runs as a
 * routine on the shared Undertaker, so it happens only while that one exists.
 */
#include "game/packages/SceneObjectFactory.h"

#include "engine/scene/Prefab.h"
#include "game/frame/Singleton.h"

namespace game::SceneObjectFactory {
namespace {

/// Owns the waits, since a hidden object runs no routines.
struct Undertaker : Singleton<Undertaker> {
    RoutineOwner routines;
};

Routine DestroyLater(Ref<SceneObject> object, float seconds) {
    co_await Seconds(seconds);
    // Tested after the wait, as the object may have gone by other means meanwhile.
    if (object) object->Destroy();
}

} // namespace

SceneObject* CreateObject(std::string_view resource, Origin origin, SceneObject* parent) {
    const Asset<Prefab> prefab = ResourcesManager::LoadCache<Prefab>(resource, origin);
    return parent ? CreateObejct(prefab, *parent) : CreateObejct(prefab);
}

SceneObject* CreateObejct(const Asset<Prefab>& prefab, Vec2 position, float rotation) {
    if (!prefab) return nullptr;
    return &Instantiate(*prefab, nullptr, [&](SceneObject& object) {
        object.SetPosition(position);
        object.SetRotation(rotation);
    });
}

SceneObject* CreateObejct(const Asset<Prefab>& prefab, SceneObject& parent) {
    if (!prefab) return nullptr;
    return &Instantiate(*prefab, &parent, [](SceneObject& object) {
        object.SetPosition({});
        object.SetRotation(0);
        object.SetScale(1);
    });
}

void DestroyObejct(SceneObject* object, float seconds, Meanwhile meanwhile) {
    constexpr float kShortestWait = 0.01f;
    Undertaker* undertaker = Undertaker::Instance();
    if (!object || !undertaker) return;
    if (meanwhile == Meanwhile::Hidden) object->SetActive(false);
    // Zero or less becomes 0.01, so there is still a wait; 0.1 passes unchanged.
    undertaker->routines.Start(DestroyLater(object, seconds > 0 ? seconds : kShortestWait));
}

} // namespace game::SceneObjectFactory
