/*
 * Measures how far a screen goes beyond the reference screen, converts points between two cameras,
 * and finds the hit boxes under the pointer.
 */
#include "game/ui/spare/ScreenMeasures.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"

namespace game {

Vec2 UIUtils::GetScreenSize() {
    return Screen::Get().Size();
}

Vec2 UIUtils::GetStretchValue(Vec2 screenSize) {
    // Multiplied first, so that whole results come out whole: widgets round them up.
    const Vec2 fitted{screenSize.x * kReferenceScreen.y / screenSize.y,
                      screenSize.y * kReferenceScreen.x / screenSize.x};
    // Against a reference of 1080 by 1920, a screen of 1536 by 2048 fits as 1440 by 1440: 180 on
    // each side in x, and -240 in y, which becomes 0.
    const Vec2 room = (fitted - kReferenceScreen) / 2;
    return {std::max(room.x, 0.0f), std::max(room.y, 0.0f)};
}

Vec2 UIUtils::GetScreenSizeStretchValue() {
    return GetStretchValue(GetScreenSize());
}

Vec2 UIUtils::GetStretchRatio(Vec2 screenSize) {
    const Vec2 extra = GetStretchValue(screenSize) * 2 / kReferenceScreen;
    // At most one axis has extra room. In the example above, 360 / 1080 gives (1.33, 0).
    return extra.x > 0 ? Vec2{extra.x + 1, 0} : Vec2{0, extra.y + 1};
}

Vec2 UIUtils::GetScreenSizeStretchRatio() {
    return GetStretchRatio(GetScreenSize());
}

Vec2 UIUtils::WorldToUIPosition(const Camera& worldCamera, Vec2 worldPosition, const Camera& uiCamera) {
    // Screen coordinates are the common ground of the two cameras.
    return uiCamera.ScreenToWorld(worldCamera.WorldToScreen(worldPosition));
}

std::vector<HitBox*> UIRaycastAll() {
    const Camera* camera = TouchRouter::FindCamera();
    return camera ? HitBox::AllAt(Input::Get().Pointer(), *camera, kUILayer) : std::vector<HitBox*>();
}

} // namespace game
