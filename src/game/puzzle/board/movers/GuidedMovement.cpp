/*
 * Flies a body to a point or a tile by setting its place each tick, with its simulation switched
 * off. Beginning a flight ends the one under way, stores the goal and starts a routine that waits
 * for the take-off. This then releases `FixedUpdate`, which steers, scales and leads the trail
 * until the goal is near. Arrival and cancelling both close in `End`, which gives the body back to
 * the physics, lets the trail go and calls back last.
 */
#include "game/puzzle/board/movers/GuidedMovement.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Body.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/AutoKill.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {
namespace {

// In world units.
constexpr float kGoalDistnace = 0.08f;
constexpr float kLeastDistance = 0.001f;

constexpr float kLongestRandomDelay = 0.2f;
constexpr float kLongestTakeOff = 1;
constexpr float kSpareSeconds = 0.1f;

bool IsTakingOff(const Animator& animator) {
    const AnimationState* state = animator.CurrentState();
    return state && state->name.starts_with("Explosion Guided_");
}

} // namespace

DESCRIBE(GuidedMovement) {
    FIELD(mRandomSequence);
    FIELD(mTrailLinker).Optional();
    FIELD(velSpeed);
    FIELD(rotateSpeed);
    FIELD(mAccelateSpeedCurve);
    FIELD(mFinishLocalScale);
    FIELD(mScaleSpeedCurve);
}

void GuidedMovement::SetPuzzleBoard(PuzzleBoard& board) {
    mPuzzleBoard = board;
}

void GuidedMovement::Move(Vec2 goalPosition, Trail trail, Callback callback) {
    Begin(goalPosition, nullptr, trail, std::move(callback));
}

void GuidedMovement::Move(Tile& goalTile, Trail trail, Callback callback) {
    Begin(goalTile.GetPosition(), goalTile, trail, std::move(callback));
}

void GuidedMovement::Begin(Vec2 goalPosition, Ref<Tile> goalTile, Trail trail, Callback callback) {
    // Must come before the new goal and callback are stored, or the new callback would be told of
    // the cancelling.
    End(Outcome::Cancelled);
    LiftAboveBoard();
    mGoalPosition = goalPosition;
    mGoalTile = goalTile;
    mGoalCallback = std::move(callback);
    mLerpVelocity = !mPuzzleBoard || Distance(Object().WorldPosition(), goalPosition) > 2 * kCellSize;
    mRigidbody = Object().FindBelow<Body>(Inactive::Skip);
    // Here the callback runs before `Move` returns.
    if (!mRigidbody) return End(Outcome::Arrived);
    mRigidbody->SetSimulated(false);
    StartRoutine(MovementRoutine(trail));
}

Routine GuidedMovement::MovementRoutine(Trail trail) {
    if (mRandomSequence) co_await Seconds(Chance::Get().Rules().Range(0.0f, kLongestRandomDelay));
    if (!mAnimator) mAnimator = Object().FindBelow<Animator>(Inactive::Skip);
    if (mAnimator) co_await TakeOff(trail);

    const SceneObject& flyer = mRigidbody->Object();
    mLocalScale = flyer.Scale();
    // The distance is a divisor in `FixedUpdate`, so a flight that starts on its goal must not
    // leave it at 0.
    mGoalMagnitude = std::max(Distance(flyer.WorldPosition(), GetGoalPosition()), kLeastDistance);
    // At a speed of 2.3, a way of 4.6 gives 2 + 0.1 = 2.1 seconds.
    mTimeLeft = mGoalMagnitude / velSpeed + kSpareSeconds;
    // Set last, since `FixedUpdate` relies on the values above.
    mIsMovement = true;
}

Routine GuidedMovement::TakeOff(Trail trail) {
    mAnimator->SetTrigger("Goal");
    mAnimator->SetInteger("Direction", GetGuidedBlockDirType());
    // On this path neither trail nor sound is played.
    if (mAnimator->IsIn("Move")) co_return;

    // Both waits share this one deadline: if the state begins after 0.4 s, 0.6 s remain for it to
    // play through.
    const Deadline latest = Clock::Get().After(kLongestTakeOff, Time::Game);
    co_await Until([&] { return IsTakingOff(*mAnimator) || Clock::Get().Reached(latest); });
    PlayExplosionTrail(trail);
    co_await Until([&] { return mAnimator->Progress() >= 1 || Clock::Get().Reached(latest); });
    mAnimator->SetEnabled(false);
}

void GuidedMovement::FixedUpdate() {
    if (!mIsMovement) return;
    if (!mRigidbody) return End(Outcome::Cancelled);
    SceneObject& flyer = mRigidbody->Object();
    const Vec2 way = GetGoalPosition() - flyer.WorldPosition();
    if (way.Length() < kGoalDistnace) {
        if (mAnimator) mAnimator->SetEnabled(false);
        return End(Outcome::Arrived);
    }

    // A tile that moves away can make the way longer than at the start. The cap keeps the curves
    // between 0 and 1.
    const float remaining = std::min(way.Length() / mGoalMagnitude, 1.0f);
    Steer(flyer, way, remaining);
    mTimeLeft -= kTickSeconds;
    flyer.SetScale(Lerp(mLocalScale, mFinishLocalScale, mScaleSpeedCurve.At(1 - remaining)));
    if (mTrailEffect) mTrailEffect->SetWorldPosition((mTrailLinker ? *mTrailLinker : flyer).WorldPosition());
}

void GuidedMovement::Steer(SceneObject& flyer, Vec2 way, float remaining) const {
    const Vec2 towards = way.Normalized();
    Vec2 velocity = towards * velSpeed;
    if (mTimeLeft > 0) {
        const Vec2 nose = UnitVector(flyer.WorldRotation() + 90);
        // The sine of the angle from nose to goal; its sign gives the side. With the nose up (0,
        // 1) and the goal to the right (1, 0) it is -1, a full turn clockwise. At 30 degrees it is
        // half as strong.
        const float aside = nose.x * towards.y - nose.y * towards.x;
        // With its goal dead astern it would never begin to turn.
        const float rudder = Dot(nose, towards) < 0 ? std::copysign(1.0f, aside) : aside;
        flyer.SetWorldRotation(flyer.WorldRotation() + rudder * rotateSpeed * kTickSeconds);
        // At the start it follows its nose, halfway an even blend, and near the goal the straight
        // way.
        const Vec2 heading = mLerpVelocity ? Lerp(towards, nose, remaining) : towards;
        velocity = heading * (velSpeed * (1 + mAccelateSpeedCurve.At(1 - remaining)));
    } else {
        // Turns the nose straight at the goal: up gives 0 degrees, right gives -90.
        flyer.SetWorldRotation(-ToDegrees(std::atan2(towards.x, towards.y)));
    }
    // Never farther than the way that is left, so a fast tick can't overshoot the goal.
    const float step = std::min(velocity.Length() * kTickSeconds, way.Length());
    flyer.SetWorldPosition(flyer.WorldPosition() + velocity.Normalized() * step);
}

void GuidedMovement::End(Outcome outcome) {
    StopAllRoutines();
    mIsMovement = false;
    // The link is emptied first, so by the time of the callback the flight no longer counts as
    // underway.
    if (const Link<Body> body = std::exchange(mRigidbody, nullptr)) {
        body->SetVelocity({});
        body->SetSimulated(true);
    }
    DetachExplosionTrail();
    // Taken out before the call, so that it can't run twice even if it starts the next flight,
    // which calls `End` again.
    if (const Callback callback = std::exchange(mGoalCallback, nullptr)) callback(outcome);
}

Vec2 GuidedMovement::GetGoalPosition() const {
    // Asked anew each tick, which is how the flight follows a moving tile.
    return IsBlockDestroyed(mGoalTile) ? mGoalPosition : mGoalTile->GetPosition();
}

int GuidedMovement::GetGuidedBlockDirType() const {
    const Vec2 way = GetGoalPosition() - Object().WorldPosition();
    // Straight up, or no way at all, counts as right; straight down counts as left.
    return way.x > 0 || (way.x == 0 && way.y >= 0) ? 4 : 8;
}

// The trail is led along rather than hung on the flyer, so that it can fade when that has left.
void GuidedMovement::PlayExplosionTrail(Trail trail) {
    if (trail.sound > 0) SoundManager::PlaySound(trail.sound);
    if (!mPuzzleBoard) return;
    mTrailEffect = mPuzzleBoard->PlayTileEffect(trail.fx, {.position = Object().WorldPosition(), .autoKill = false});
}

void GuidedMovement::DetachExplosionTrail() {
    const Ref<SceneObject> trail = std::exchange(mTrailEffect, nullptr);
    if (!trail) return;
    trail->ForEachBelow<ParticleSystem>(Inactive::Skip, [](ParticleSystem& particles) { particles.Stop(); });
    // The effect was played with `autoKill` off, so its timer is switched on only now.
    if (auto* timer = trail->Find<AutoKillPooled>()) timer->onUpdate = true;
}

} // namespace game
