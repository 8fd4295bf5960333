/*
 * Runs one icon's flight as a single routine: a wait for the hop, the move to the goal, then the
 * arrival. The animator's step is switched at each change, and both callbacks are optional.
 */
#include "game/stage/screen/UIGoalMovement.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"

namespace game {
namespace {

constexpr float kHopSeconds = 0.55f;
constexpr float kShortestFlight = 0.4f;
constexpr float kLongestFlight = 0.6f;
constexpr float kArrivalSeconds = 0.35f;
constexpr Vec2 kArrivalScale{0.78f, 0.78f};
// Steps of tiles/puzzle_goal_element.anim.
constexpr int kFlightStep = 2;
constexpr int kArrivalStep = 3;

} // namespace

DESCRIBE(UIGoalMovement) {
    FIELD(mAnimator);
    FIELD(mRootNode);
    FIELD(mMoveSpeed);
}

Routine UIGoalMovement::Fly(Flight flight) {
    mRootNode->SetScale(1);
    co_await Seconds(kHopSeconds + flight.extraSeconds);

    mAnimator->SetInteger("GoalStep", kFlightStep);
    const float distance = Distance(Object().WorldPosition(), flight.goalPosition);
    // At the default speed, 0.475 units take 0.5 seconds; very short and very long ways are held
    // to the limits.
    const float seconds = std::clamp(distance / mMoveSpeed, kShortestFlight, kLongestFlight);
    const Tween shrinking = TweenScale(*mRootNode, kArrivalScale, seconds).With(Ease::QuadInOut);
    co_await TweenMove(Object(), flight.goalPosition, seconds, Space::World).With(Ease::QuadInOut);
    // Stopped first, so that it cannot overwrite the full scale set next.
    shrinking.Kill();
    mRootNode->SetScale(1);

    mAnimator->SetInteger("GoalStep", kArrivalStep);
    if (flight.whenArrived) flight.whenArrived();
    co_await Seconds(kArrivalSeconds);
    if (flight.whenOver) flight.whenOver();
}

} // namespace game
