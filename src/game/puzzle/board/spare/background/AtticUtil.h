#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

namespace engine {
class Camera;
}

/// Converts between a camera's world units and pixels. Every camera covers the whole screen.
namespace game::AtticUtil {

/// For the camera's x less an object's: how many pixels the object lies to the right of the camera.
float GetPixelX(const Camera& camera, float x);
/// For the camera's y less an object's: how many pixels the object lies below the camera.
float GetPixelY(const Camera& camera, float y);
/// A pixel's width and height where the screen spans -1 to 1.
float GetScaleW();
float GetScaleH();
/// Zooms the camera so that one world unit is 100 pixels.
void SetupOrthographicSize(Camera& camera);
/// Bounds for what must never be culled.
Rect CreateLargeBounds();

int ScreenW();
int ScreenH();
/// The pointer, in pixels from the top left corner.
float MouseX();
float MouseY();

} // namespace game::AtticUtil
