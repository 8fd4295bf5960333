/*
 * Lets the player's touches and wheel move a target position and a target zoom, and eases the
 * camera towards both in each update. Input changes the targets alone; the camera then closes a
 * share of the remaining distance, so it glides on after the fingers have left. The zoom is
 * applied before the position is bounded, because the bounds depend on how much the camera shows.
 */
#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

/// Beside a camera: the player pans and zooms that itself, within an area. The lobby moves its town instead.
class LobbyCameraController final : public Component {
    COMPONENT(LobbyCameraController, Component);

public:
    void OnCreated() override {
        // The targets start at the present state; otherwise the first update would pull the camera
        // away.
        mCurrentMovePos = Object().Position();
        mCurrentZoom = Object().Get<Camera>().Zoom();
    }

    void Update() override {
        Camera& camera = Object().Get<Camera>();
        const Input& input = Input::Get();
        const std::span touches = input.Touches();
        // True without touches too, so the wheel works alone. One touch that began over the UI
        // blocks both pan and zoom, while the easing below goes on.
        if (std::ranges::none_of(touches, &Touch::beganOverUI)) {
            const float spread = input.Pinch() + input.Wheel() * kWheelUnits;
            // A spread of 400 doubles the zoom, and one unit of the wheel gives 1 + 40 / 400 = 1.1
            // times. A strong pinch inwards can make the factor zero or negative, which the bounds
            // catch.
            mCurrentZoom = std::clamp(mCurrentZoom * (1 + spread / kUnitsToDouble), mZoomBounds.x, mZoomBounds.y);
            // The difference of two converted points cancels the camera's own place and leaves the
            // drag in world units, reversed so that the world follows the finger.
            if (touches.size() == 1)
                mCurrentMovePos += camera.ScreenToWorld({}) - camera.ScreenToWorld(touches.front().delta);
        }

        const float seconds = Clock::Get().Delta(Time::Game);
        // At 0.02 seconds this covers 10 * 0.02 = 0.2 of the rest. The clamp keeps a frame longer
        // than 0.1 seconds from overshooting.
        camera.SetZoom(Lerp(camera.Zoom(), mCurrentZoom, Clamp01(seconds * mZoomSmooth)));
        const Vec2 half = camera.View().Size() / 2;
        const auto within = [](float value, float low, float high) {
            // A view larger than the area turns the limits round, which std::clamp doesn't allow.
            // The middle then centres it: an area from -1 to 1 with a half view of 3 gives (2 +
            // -2) / 2 = 0.
            return low < high ? std::clamp(value, low, high) : (low + high) / 2;
        };
        // The target itself is bounded, so a drag beyond the edge doesn't pile up and a drag back
        // takes effect at once.
        mCurrentMovePos = {within(mCurrentMovePos.x, area.min.x + half.x, area.max.x - half.x),
                           within(mCurrentMovePos.y, area.min.y + half.y, area.max.y - half.y)};
        Object().SetPosition(Lerp(Object().Position(), mCurrentMovePos, Clamp01(seconds * mPanSmooth)));
    }

private:
    static constexpr float kUnitsToDouble = 400;
    static constexpr float kWheelUnits = 40;

    float mPanSmooth = 12.5f;
    float mZoomSmooth = 10;
    Vec2 mZoomBounds{0.5f, 4};
    Rect area{{-1, -1}, {1, 1}}; ///< Of the world.

    Vec2 mCurrentMovePos;
    float mCurrentZoom = 1;
};

DESCRIBE(LobbyCameraController) {
    FIELD(mPanSmooth);
    FIELD(mZoomSmooth);
    FIELD(mZoomBounds);
    FIELD(area);
}

} // namespace game
