/*
 * Turns world distances into pixels with the camera's half height and the screen's size, and reads
 * the screen and the pointer.
 */
#include "game/puzzle/board/spare/background/AtticUtil.h"

#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"

namespace game::AtticUtil {

float GetPixelX(const Camera& camera, float x) {
    return -GetPixelY(camera, x); // Pixels are square.
}

float GetPixelY(const Camera& camera, float y) {
    // The screen's height shows twice the half height: at 1000 pixels and a half height of 5, a
    // distance of 1 gives 100 pixels.
    return Screen::Get().Size().y * y / (2 * camera.HalfHeight());
}

float GetScaleW() {
    return 2 / Screen::Get().Size().x;
}

float GetScaleH() {
    return 2 / Screen::Get().Size().y;
}

void SetupOrthographicSize(Camera& camera) {
    constexpr float kPixelsPerWorldUnit = 100;
    // If a world unit takes 50 pixels at zoom 1, the zoom becomes 2.
    camera.SetZoom(kPixelsPerWorldUnit / (Screen::Get().PixelsPerUIUnit() * kUIUnitsPerWorldUnit));
}

Rect CreateLargeBounds() {
    constexpr float kSide = 1'000'000;
    return Rect::Around({}, {kSide, kSide});
}

int ScreenW() {
    return Screen::Get().Width();
}

int ScreenH() {
    return Screen::Get().Height();
}

float MouseX() {
    return Input::Get().Pointer().x;
}

float MouseY() {
    // The pointer's y is turned over here, to count from the top.
    return Screen::Get().Size().y - Input::Get().Pointer().y;
}

} // namespace game::AtticUtil
