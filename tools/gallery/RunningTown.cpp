/*
 * Builds the town under a scene object of its own and leads the managers through entering the
 * lobby, input included.
 */
#include "gallery/RunningTown.h"

#include "engine/device/Screen.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Layers.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"

namespace gallery {

using namespace game;

game::World& ShowTown() {
    SceneObject& scene = SceneObject::Create("town");
    // Divides the town's size by the UI units in a world unit, so that it fits a scene measured in
    // world units.
    scene.SetScale(1 / kUIUnitsPerWorldUnit);
    scene.SetLayer(kLobbyLayer);
    auto& controller = scene.Add<WorldController>();
    WorldManager::Instance()->SetMyWorld();
    game::World* town = controller.CreateWorld();
    ASSERT(town);
    WorldManager::Instance()->RegistWorldController(controller);
    WorldManager::Instance()->OnEnterLobby();
    controller.SetEnableInput(true);
    return *town;
}

} // namespace gallery
