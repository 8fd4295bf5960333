/*
 * Collects the colliders under a screen point by asking the physics world, limited to the given
 * layer, with the pointer's position as the default point.
 */
#include "game/frame/Raycast.h"

#include "engine/device/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace game {

std::vector<Collider*> RaycastAll(Ref<Camera> camera, Layer layer, Vec2 screenPoint) {
    std::vector<Collider*> hits;
    if (camera) Physics::Get().OverlapScreenPoint(*camera, screenPoint, layer, hits);
    return hits;
}

std::vector<Collider*> RaycastAll(Ref<Camera> camera, Layer layer) {
    return RaycastAll(camera, layer, Input::Get().Pointer());
}

} // namespace game
