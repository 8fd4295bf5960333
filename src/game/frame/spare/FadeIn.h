#pragma once

#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Each material, of inactive renderers too, goes from `startAlpha` back to the alpha that it has now.
/// Does nothing for a null or destroyed object.
void DOFadeIn(Ref<SceneObject> object, float startAlpha, float seconds, const Curve& ease);

} // namespace game
