#pragma once

// More in the manner of ObjectExtensions.h. Searches below skip inactive objects, but for `FindChildObject`.

#include "game/frame/ObjectExtensions.h"

namespace game {

/// All components of that kind on the object and below it.
template <class T> std::vector<T*> FindAllActive(Ref<SceneObject> object) {
    return object ? object->FindAllBelow<T>(Inactive::Skip) : std::vector<T*>();
}

inline SceneObject* FindChildObject(Ref<SceneObject> parent, std::string_view path, Depth depth) {
    return parent ? parent->FindChild(path, depth) : nullptr;
}

inline void SetEnableSelf(Ref<Component> component, bool enabled) {
    if (component) component->SetEnabled(enabled);
}

/// All direct children but those whose name holds `excludeName`. Every name holds the empty text.
inline void SetActiveChild(Ref<SceneObject> parent, bool active, std::string_view excludeName) {
    if (!parent) return;
    for (SceneObject& child : parent->Children()) {
        if (child.Name().find(excludeName) == std::string::npos) child.SetActive(active);
    }
}

/// The first direct child whose name holds `childName`.
inline void SetActiveChildWithName(Ref<SceneObject> parent, bool active, std::string_view childName) {
    if (!parent) return;
    for (SceneObject& child : parent->Children()) {
        if (child.Name().find(childName) != std::string::npos) return child.SetActive(active);
    }
}

template <class T> T* FindChildComponent(Ref<SceneObject> parent, std::string_view path, Depth depth) {
    const SceneObject* child = FindChildObject(parent, path, depth);
    return child ? child->Find<T>() : nullptr;
}

/// Sets its rotation in the world.
inline void SetRotate(Ref<SceneObject> object, float degrees) {
    if (object) object->SetWorldRotation(degrees);
}

inline void BroadcastDontReceiverMessage(Ref<SceneObject> object, std::string_view operation) {
    if (object) object->Broadcast(operation);
}

/// Adds one of exactly the same class, enabled, and then copies the described fields into it.
inline Component& CopyComponent(const Component& source, SceneObject& destination) {
    Component& copy = destination.Add(source.Type());
    for (const Field& field : source.Type().fields) {
        if (!Component::StaticType().FindField(field.name)) field.type->copy(field.In(&copy), field.In(&source));
    }
    copy.OnFieldsChanged();
    return copy;
}

/// The component of the first active object with this tag.
template <class T> T* GetLightWithTag(std::string_view tag) {
    const SceneObject* object = engine::World::Get().FindWithTag(tag);
    return object ? object->Find<T>() : nullptr;
}

/// Sets the layer of each object, here and below, that has a `T`.
template <class T> void SetComponentLayer(Ref<SceneObject> object, Layer layer) {
    for (T* component : FindAllActive<T>(object)) component->Object().SetLayer(layer);
}

/// Destroys each object, here and below, that has a `T`.
template <class T> void DestroyIncludeChildren(Ref<SceneObject> object) {
    for (T* component : FindAllActive<T>(object)) component->Object().Destroy();
}

// Each answers whether there was one to destroy.
inline bool RemoveComponent(Ref<Component> component) {
    if (!component) return false;
    component->Destroy();
    return true;
}

template <class T> bool RemoveComponent(Ref<SceneObject> object) {
    return object && RemoveComponent(object->Find<T>());
}

template <class T> bool RemoveComponentInChildren(Ref<SceneObject> object) {
    return object && RemoveComponent(object->FindBelow<T>(Inactive::Skip));
}

} // namespace game
