#pragma once

#include "engine/scene/Prefab.h"
#include "engine/ui/Widget.h"
#include "game/frame/ObjectExtensions.h"

namespace game {
class UIStandardItem;
}

namespace game::UIUtils {

// Where a template is missing, or lacks its component, each answers null.

/// The usual slot for an item, at the parent's origin.
UIStandardItem* CreateItem(SceneObject& parent);
/// The figure that announces this boss, as a root.
SceneObject* GetAlramBossCharacter(int blockIndex);

template <class T> T* CreateAfterGetComponent(const Asset<Prefab>& resource) {
    return resource ? Instantiate<T>(*resource, nullptr) : nullptr;
}

void DestroyChildrenForWidgetry(Ref<SceneObject> parent);
/// In real time. It outlasts windows and scenes, so the callback should hold `Ref`s only.
void DelayUnScaledTime(float seconds, std::function<void()> callback);

/// Of the active widgets of this kind, on the object and below it.
template <class T = Widget> void SetChildrensColor(Ref<SceneObject> object, Color color) {
    for (T* widget : FindAllActive<T>(object)) widget->SetColor(color);
}

} // namespace game::UIUtils
