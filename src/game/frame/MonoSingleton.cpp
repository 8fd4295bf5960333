/*
 * Creates manager objects, ties their end to the engine's quit, and runs their delayed calls.
 */
#include "game/frame/MonoSingleton.h"

namespace game {

Component& ManagerComponent::MakeManager(const TypeInfo& type) {
    return SceneObject::Create("_" + std::string(type.name)).Add(type);
}

void ManagerComponent::BeginAsManager() {
    if (!IsDestroy()) Object().KeepAcrossScenes();
    // Held as a Link, so a manager that died earlier is null here and is skipped.
    Engine::Get().AtQuit([manager = Link<Component>(this)] {
        if (manager) manager->Destroy();
        World::Get().Bury();
    });
}

void ManagerComponent::Delay(float seconds, Time time, Callback callback) {
    if (callback && seconds == 0) callback();
    else DelayAction(Seconds(seconds, time), std::move(callback));
}

} // namespace game
