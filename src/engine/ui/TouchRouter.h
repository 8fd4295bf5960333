#pragma once

#include "engine/core/Clock.h"
#include "engine/core/Ref.h"
#include "engine/core/Service.h"
#include "engine/device/Input.h"

#include <optional>
#include <vector>

namespace engine {

class Camera;
class Component;
class HitBox;
class SceneObject;

/// A press that comes within so many seconds of a click is the second half of a double tap.
constexpr float kDoubleTapSeconds = 0.3f;

/// For a component beside a `HitBox`. Each `OnPress` is followed by one `OnRelease`, for as long as it runs.
class TouchListener {
public:
    virtual void OnPress(const Touch&) {}
    /// In each tick in which the touch moves, once it is no tap any more.
    virtual void OnDrag(const Touch&) {}
    virtual void OnRelease(const Touch&) {}
    /// After the release of a tap that ends where it began.
    virtual void OnClick(const Touch&) {}
    virtual void OnWheel(float /*notches*/) {}

protected:
    ~TouchListener() = default;
};

/// For what scrolls or slides. It hears the presses and releases of all boxes on *and below* its object. Of several,
/// the nearest that takes a drag gets it, and the nearest of all the wheel. It hears no clicks.
class DragListener : public TouchListener {
public:
    /// Asked once, when the touch is no tap any more.
    virtual bool TakesDrag(const Touch&) const { return true; }
    /// Asked before a press. While it coasts, a touch only stops it: the box below hears nothing.
    virtual bool IsCoasting() const { return false; }

protected:
    ~DragListener() = default;
};

/// Hands each touch to the topmost hit box of the UI layer on which it began. That box keeps it to its end.
/// What comes under a finger that taps on at one place misses the second half of a double tap: it was meant for what
/// lay there before. What is `Costly` hears nothing until the finger has rested, whatever else it hits meanwhile.
class TouchRouter : public Service<TouchRouter> {
public:
    /// The one through which touches go: whichever shows the UI layer on top. Null if none does.
    static const Camera* FindCamera();
    static HitBox* TopmostAt(Vec2 screenPoint);
    /// Where a screen point lies in an object's space.
    static Vec2 PointIn(const SceneObject& object, Vec2 screenPoint);
    /// Turns a movement on the screen into one in an object's space.
    static Vec2 StepIn(const SceneObject& object, Vec2 screenStep);

    /// The one of which listeners are being told; else null.
    const Touch* CurrentTouch() const { return mCurrent; }
    /// For a listener that hears of a press: the world behind gets the touch too, as if it had begun on no box.
    void PassToWorld();

    /// While it is locked, touches press and click nothing.
    bool IsLocked() const { return mLocked; }
    void SetLocked(bool locked) { mLocked = locked; }

    void Route();

private:
    friend class HitBox;

    struct Capture {
        int touch;
        Ref<HitBox> box;
        std::vector<Ref<Component>> dragListeners; ///< Nearest first.
        std::optional<Ref<Component>> dragged;
    };

    struct Tap {
        std::optional<Ref<HitBox>> box; ///< None: the world behind.
        Vec2 screenPoint;
        Deadline ends;

        /// Whether it still counts for a touch there. The reach is in UI units.
        bool IsNear(Vec2 point, float reach) const;
    };

    void Remember(const Touch& tap, std::optional<Ref<HitBox>> box);
    /// Heard or not, it keeps the former taps at its place from ending.
    void TapOn(const Touch& touch);
    bool IsStray(const Touch& touch, const HitBox* under) const;
    void Begin(Touch& touch);
    static void Drag(const Touch& touch, Capture& capture);
    void End(const Touch& touch, const Capture& capture);
    static void Wheel(float notches, Vec2 screenPoint);

    std::vector<HitBox*> mBoxes;
    std::vector<Capture> mCaptures;
    std::optional<Tap> mLastTap; ///< The last one that was no echo.
    std::vector<Tap> mTaps;      ///< All since the finger has last rested at their place.
    Touch* mCurrent = nullptr;
    bool mLocked = false;
};

} // namespace engine
