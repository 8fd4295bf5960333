#pragma once

#include "engine/core/Math.h"
#include "game/packages/ResourcesManager.h"

namespace engine {
class SceneObject;
}

/// Makes objects from templates. A template that is missing gives null.
namespace game::SceneObjectFactory {

/// `resource` is a package path: "tiles/prefabs/block_red.prefab". Without a parent it becomes a root.
SceneObject* CreateObject(std::string_view resource, Origin origin, SceneObject* parent);
/// A root at this place in the world; `rotation` in degrees.
SceneObject* CreateObejct(const Asset<Prefab>& prefab, Vec2 position = {}, float rotation = 0);
/// At the parent's origin, unturned and unscaled, whatever the template says.
SceneObject* CreateObejct(const Asset<Prefab>& prefab, SceneObject& parent);

enum class Meanwhile { Hidden, Shown };

/// After `seconds` of game time, and never in this very frame.
void DestroyObejct(SceneObject* object, float seconds = 0.1f, Meanwhile meanwhile = Meanwhile::Hidden);

} // namespace game::SceneObjectFactory
