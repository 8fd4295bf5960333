#pragma once

// Shortcuts on scene objects and components that may be missing: given a null or destroyed one, each does nothing.
// A `Ref` is made from a reference, a pointer or a `Link` without a word. Searches below skip inactive objects.

#include "engine/scene/World.h"
#include "game/frame/Game.h"

namespace game {

enum class Reach { Itself, WithDescendants };

void SetActiveSelf(Ref<SceneObject> object, bool active);
/// Switches the component's object, not the component.
void SetActiveSelf(Ref<Component> component, bool active);
/// The first direct child whose name holds `childName`.
void SetActiveChildWithName(Ref<SceneObject> parent, bool active, std::string_view childName);

void SetLayer(Ref<SceneObject> object, Layer layer, Reach reach);
/// It then sits at the parent's origin, unturned and unscaled.
void SetParent(Ref<SceneObject> object, SceneObject* parent);

/// Inactive children count; see `SceneObject::FindChild`.
SceneObject* FindChildObject(Ref<SceneObject> parent, std::string_view path, Depth depth);

template <class T> T* FindChildComponent(Ref<SceneObject> parent, std::string_view path, Depth depth) {
    const SceneObject* child = FindChildObject(parent, path, depth);
    return child ? child->Find<T>() : nullptr;
}

/// All components of that kind on the object and below it.
template <class T> std::vector<T*> FindAllActive(Ref<SceneObject> object) {
    return object ? object->FindAllBelow<T>(Inactive::Skip) : std::vector<T*>();
}

// Each answers whether there was one to destroy.
bool RemoveComponent(Ref<Component> component);

template <class T> bool RemoveComponent(Ref<SceneObject> object) {
    return object && RemoveComponent(object->Find<T>());
}

} // namespace game
