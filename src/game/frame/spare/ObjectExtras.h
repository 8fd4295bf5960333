#pragma once

// More in the manner of ObjectExtensions.h.

#include "game/frame/ObjectExtensions.h"

namespace game {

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

template <class T> bool RemoveComponentInChildren(Ref<SceneObject> object) {
    return object && RemoveComponent(object->FindBelow<T>(Inactive::Skip));
}

} // namespace game
