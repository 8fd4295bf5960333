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
/// Its template, for loading it early.
Asset<Prefab> LoadAlramBossCharacter(int blockIndex);

/// In real time. It outlasts windows and scenes, so the callback should hold `Ref`s only.
void DelayUnScaledTime(float seconds, std::function<void()> callback);

} // namespace game::UIUtils
