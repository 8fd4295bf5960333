#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Service.h"
#include "engine/device/Input.h"

#include <vector>

namespace engine {

class Camera;
class HitBox;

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

/// Hands each touch to the topmost hit box of the UI layer on which it began. That box keeps it to its end.
class TouchRouter : public Service<TouchRouter> {
public:
    /// The one through which touches go: whichever shows the UI layer on top. Null if none does.
    static const Camera* FindCamera();
    static HitBox* TopmostAt(Vec2 screenPoint);

    /// While it is locked, touches press and click nothing.
    bool IsLocked() const { return mLocked; }
    void SetLocked(bool locked) { mLocked = locked; }

    void Route();

private:
    friend class HitBox;

    struct Capture {
        int touch;
        Ref<HitBox> box;
    };

    void Begin(Touch& touch);
    void End(const Touch& touch, Ref<HitBox> box) const;

    std::vector<HitBox*> mBoxes;
    std::vector<Capture> mCaptures;
    bool mLocked = false;
};

} // namespace engine
