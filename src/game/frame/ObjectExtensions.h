#pragma once

// Shortcuts on scene objects and components that may be missing: given a null or destroyed one, each does nothing.
// A `Ref` is made from a reference, a pointer or a `Link` without a word. Searches below skip inactive objects.

#include "engine/scene/World.h"
#include "game/frame/Game.h"

namespace game {

enum class Reach { Itself, WithDescendants };

void SetActiveSelf(Ref<SceneObject> object, bool active);
/// Of the component's object.
void SetActiveSelf(Ref<Component> component, bool active);
void SetEnableSelf(Ref<Component> component, bool enabled);
/// All direct children but those whose name holds `excludeName`. Every name holds the empty text.
void SetActiveChild(Ref<SceneObject> parent, bool active, std::string_view excludeName);
/// The first direct child whose name holds `childName`.
void SetActiveChildWithName(Ref<SceneObject> parent, bool active, std::string_view childName);

void SetLayer(Ref<SceneObject> object, Layer layer, Reach reach);
/// It then sits at the parent's origin, unturned and unscaled.
void SetParent(Ref<SceneObject> object, SceneObject* parent);
/// In the world.
void SetRotate(Ref<SceneObject> object, float degrees);
void BroadcastDontReceiverMessage(Ref<SceneObject> object, std::string_view operation);

/// Inactive children count; see `SceneObject::FindChild`.
SceneObject* FindChildObject(Ref<SceneObject> parent, std::string_view path, Depth depth);

template <class T> T* FindChildComponent(Ref<SceneObject> parent, std::string_view path, Depth depth) {
    const SceneObject* child = FindChildObject(parent, path, depth);
    return child ? child->Find<T>() : nullptr;
}

/// The component of the first active object with this tag.
template <class T> T* GetLightWithTag(std::string_view tag) {
    const SceneObject* object = World::Get().FindWithTag(tag);
    return object ? object->Find<T>() : nullptr;
}

/// On the object and below it.
template <class T> std::vector<T*> FindAllActive(Ref<SceneObject> object) {
    return object ? object->FindAllBelow<T>(Inactive::Skip) : std::vector<T*>();
}

/// For each object, here and below, that has a `T`.
template <class T> void SetComponentLayer(Ref<SceneObject> object, Layer layer) {
    for (T* component : FindAllActive<T>(object)) component->Object().SetLayer(layer);
}

/// Destroys each object, here and below, that has a `T`.
template <class T> void DestroyIncludeChildren(Ref<SceneObject> object) {
    for (T* component : FindAllActive<T>(object)) component->Object().Destroy();
}

// Each answers whether there was one to destroy.
bool RemoveComponent(Ref<Component> component);

template <class T> bool RemoveComponent(Ref<SceneObject> object) {
    return object && RemoveComponent(object->Find<T>());
}

template <class T> bool RemoveComponentInChildren(Ref<SceneObject> object) {
    return object && RemoveComponent(object->FindBelow<T>(Inactive::Skip));
}

/// Adds one of exactly the same class, enabled, and then copies the described fields into it.
Component& CopyComponent(const Component& source, SceneObject& destination);

} // namespace game
