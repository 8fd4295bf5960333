#pragma once

// More in the manner of ObjectHelpers.h.

#include "engine/scene/Prefab.h"
#include "engine/ui/Widget.h"
#include "game/frame/spare/ObjectExtras.h"

namespace game::UIUtils {

template <class T> T* CreateAfterGetComponent(const Asset<Prefab>& resource) {
    return resource ? Instantiate<T>(*resource, nullptr) : nullptr;
}

inline void DestroyChildrenForWidgetry(Ref<SceneObject> parent) {
    if (parent) parent->DestroyChildren();
}

/// Of the active widgets of this kind, on the object and below it.
template <class T = Widget> void SetChildrensColor(Ref<SceneObject> object, Color color) {
    for (T* widget : FindAllActive<T>(object)) widget->SetColor(color);
}

} // namespace game::UIUtils
