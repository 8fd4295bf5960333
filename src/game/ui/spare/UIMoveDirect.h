#pragma once

#include "engine/motion/Curve.h"
#include "engine/ui/Widget.h"
#include "game/frame/Game.h"

#include <functional>

namespace game {

NAMED_ENUM(CurveWay, Left, Right, Random);

/// Each time its object is activated, that flies to a goal on a way bent by chance, in real time, and hides there.
class UIMoveDirect : public Component {
    COMPONENT(UIMoveDirect, Component); // Fields: the first block of members. Operations: StartDirect.

public:
    using Callback = std::function<void()>;

    float Duration() const { return mDurationAppear + mDuration_Move; }

    // The callback runs each time that the object is deactivated, also after later flights.

    /// Points in the world.
    void StartDirect(Vec2 from, Vec2 goal, Callback callback);
    /// It lands a little above the goal.
    void StartDirect(SceneObject& from, SceneObject& goal, Callback callback);
    /// Repeats the last flight.
    void StartDirect();

protected:
    void OnActivated() override;
    void Update() override;
    void OnDeactivated() override;

private:
    Vec2 InParentSpace(Vec2 worldPoint) const;

    // The curves run over the flight, from 0 to 1.
    Curve mAniSpeed;                      ///< The share of the way.
    Curve mAniCurve = Curve::Constant(0); ///< The share of the bend.
    Curve mScaleCurveX = Curve::Constant(1);
    Curve mScaleCurveY = Curve::Constant(1);
    Curve mAniAlpha = Curve::Constant(1);
    Link<Widget> mStartSprite; ///< What is scaled and faded.
    float mDurationAppear = 0; ///< Seconds before the flight.
    float mDuration_Move = 1;
    CurveWay mCurveWay = CurveWay::Left;
    float mMinCurveValue = 20;
    float mMaxCurveValue = 70;
    Link<SceneObject> mTrFrom;
    Link<SceneObject> mTrGoal;

    Vec2 mVecFrom;
    Vec2 mVecGoal;
    Vec2 mBend;
    float mDelta = 0;
    Callback mCallback;
};

} // namespace game
