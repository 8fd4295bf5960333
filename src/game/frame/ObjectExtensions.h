#pragma once

// Shortcuts on scene objects and components that may be missing: given a null or destroyed one, each does nothing.
// A `Ref` is made from a reference, a pointer or a `Link` without a word.

#include "engine/scene/World.h"
#include "game/frame/Game.h"

namespace game {

enum class Reach { Itself, WithDescendants };

void SetActiveSelf(Ref<SceneObject> object, bool active);
/// Switches the component's object, not the component.
void SetActiveSelf(Ref<Component> component, bool active);

void SetLayer(Ref<SceneObject> object, Layer layer, Reach reach);
/// It then sits at the parent's origin, unturned and unscaled.
void SetParent(Ref<SceneObject> object, SceneObject* parent);

} // namespace game
