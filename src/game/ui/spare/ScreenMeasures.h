#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

#include <vector>

namespace engine {
class Camera;
class HitBox;
} // namespace engine

namespace game {
namespace UIUtils {

/// In pixels.
Vec2 GetScreenSize();
/// The UI units that such a screen has beyond the reference screen, on each side: (180, 0) at 3:4.
Vec2 GetStretchValue(Vec2 screenSize);
Vec2 GetScreenSizeStretchValue();
/// How many times the reference screen it is. On the axis that doesn't grow this is 0, not 1; at 9:16 it is (0, 1).
Vec2 GetStretchRatio(Vec2 screenSize);
Vec2 GetScreenSizeStretchRatio();

/// The world point that `uiCamera` shows where `worldCamera` shows this one.
Vec2 WorldToUIPosition(const Camera& worldCamera, Vec2 worldPosition, const Camera& uiCamera);

} // namespace UIUtils

/// All that the mouse, or the last finger, is over in the windows; topmost first.
std::vector<HitBox*> UIRaycastAll();

} // namespace game
