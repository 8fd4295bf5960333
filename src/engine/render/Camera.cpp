/*
 * Maps between screen pixels and the world around the camera's object, and tells which renderers
 * are in view. The conversions share one scale, PixelsPerWorldUnit, and put the object's position
 * at the middle of the screen. While active, the camera is listed in DrawOrder.
 */
#include "engine/render/Camera.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/render/DrawOrder.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(Camera) {
    type.Field("depth", &Camera::mDepth);
    type.Field("layers", &Camera::mLayers);
    type.Field("clears", &Camera::mClears);
    type.Field("background", &Camera::mBackground);
    type.Field("zoom", &Camera::mZoom);
}

std::span<Camera* const> Camera::All() {
    return DrawOrder::Get().Cameras();
}

void Camera::SetBackground(std::optional<Color> color) {
    mClears = color.has_value();
    // Without a colour the old one is kept, though it no longer clears.
    mBackground = color.value_or(mBackground);
}

float Camera::PixelsPerWorldUnit() const {
    constexpr float kLeastZoom = 1e-3f;
    // A zoom of 0 or less counts as 0.001, since other methods divide by this.
    return Screen::Get().PixelsPerUIUnit() * kUIUnitsPerWorldUnit * std::max(mZoom, kLeastZoom);
}

float Camera::HalfHeight() const {
    return Screen::Get().Size().y / 2 / PixelsPerWorldUnit();
}

Rect Camera::View() const {
    return Rect::Around(Object().WorldPosition(), Screen::Get().Size() / PixelsPerWorldUnit());
}

Vec2 Camera::ScreenToWorld(Vec2 pixel) const {
    // On an 800 x 600 screen at 100 pixels a unit, a camera at (2, 1) maps pixel (500, 300) to (3,
    // 1). WorldToScreen is the inverse.
    return Object().WorldPosition() + (pixel - Screen::Get().Size() / 2) / PixelsPerWorldUnit();
}

Vec2 Camera::WorldToScreen(Vec2 point) const {
    return (point - Object().WorldPosition()) * PixelsPerWorldUnit() + Screen::Get().Size() / 2;
}

bool Camera::Sees(const Renderer& renderer) const {
    return renderer.IsRunning() && mLayers.Has(renderer.Object().GetLayer()) && View().Overlaps(renderer.WorldBounds());
}

void Camera::OnActivated() {
    DrawOrder::Get().Add(*this);
}

void Camera::OnDeactivated() {
    DrawOrder::Get().Remove(*this);
}

} // namespace engine
