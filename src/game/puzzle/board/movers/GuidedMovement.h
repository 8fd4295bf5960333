#pragma once

#include "engine/core/Math.h"
#include "engine/motion/Tween.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/movers/TileMovement.h"

namespace engine {
class Animator;
class Body;
} // namespace engine

namespace game {

/// A homing flight of the first `Body` on or under its object: it sets off where its nose points (up), bends towards
/// the goal and speeds up. Meanwhile the body is out of the physics, so nothing holds it and it touches nothing.
///
/// An animator gets the trigger "Goal" and the "Direction" (4 right, 8 left). The flight begins when a state
/// "Explosion Guided_..." has played through, or at once in the state "Move"; after a second it begins anyway.
class GuidedMovement final : public TileMovement {
    COMPONENT(GuidedMovement, TileMovement);

public:
    /// Rows of the effect and sound tables, or 0.
    struct Trail {
        int fx = 0;
        int sound = 0;
    };
    /// It runs exactly once. A flight is cancelled by the next one, and when its object is deactivated.
    using Callback = std::function<void(Outcome)>;

    /// Without a board there is no trail.
    void SetPuzzleBoard(PuzzleBoard& board);
    /// Without a body it has arrived at once.
    void Move(Vec2 goalPosition, Trail trail, Callback callback = {});
    /// Follows the tile. If that leaves, the goal is where it lay at the start.
    void Move(Tile& goalTile, Trail trail, Callback callback = {});
    bool IsUnderway() const { return static_cast<bool>(mRigidbody); }

private:
    void FixedUpdate() override;
    void OnDeactivated() override { End(Outcome::Cancelled); }

    void Begin(Vec2 goalPosition, Ref<Tile> goalTile, Trail trail, Callback callback);
    Routine MovementRoutine(Trail trail);
    Routine TakeOff(Trail trail);
    void Steer(SceneObject& flyer, Vec2 way, float remaining) const;
    void End(Outcome outcome);
    Vec2 GetGoalPosition() const;
    int GetGuidedBlockDirType() const;
    void PlayExplosionTrail(Trail trail);
    void DetachExplosionTrail();

    bool mRandomSequence = false;   ///< Each flight begins up to 0.2 s late.
    Link<SceneObject> mTrailLinker; ///< Optional: where the trail comes out.
    float velSpeed = 2.3f;          ///< World units a second.
    float rotateSpeed = 1100;       ///< Degrees a second, while the goal lies abeam or behind.
    Vec2 mFinishLocalScale{1.1f, 1.1f};
    // Both go by the share of the way that is done.
    Curve mAccelateSpeedCurve; ///< At 1 it flies twice as fast.
    Curve mScaleSpeedCurve;

    Ref<PuzzleBoard> mPuzzleBoard;
    Link<Body> mRigidbody;
    Link<Animator> mAnimator;
    Ref<SceneObject> mTrailEffect;
    Callback mGoalCallback;
    Vec2 mGoalPosition;
    Ref<Tile> mGoalTile;
    bool mIsMovement = false;
    bool mLerpVelocity = false; ///< The goal is far enough for a curve.
    float mGoalMagnitude = 0;   ///< The distance at the start.
    float mTimeLeft = 0;        ///< After that it flies straight, so that it can't circle its goal for ever.
    Vec2 mLocalScale{1, 1};
};

} // namespace game
