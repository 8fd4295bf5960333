#pragma once

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/scene/Layer.h"
#include "game/frame/Game.h"

#include <vector>

namespace engine {
class Camera;
class Collider;
} // namespace engine

namespace game {

/// The colliders that the camera shows at a screen point, oldest first; none without a camera.
/// Only what is in the physics world: windows and the town are touched through their `HitBox`es.
std::vector<Collider*> RaycastAll(Ref<Camera> camera, Layer layer, Vec2 screenPoint);
/// Under the mouse, or where a finger was last.
std::vector<Collider*> RaycastAll(Ref<Camera> camera, Layer layer);

} // namespace game
