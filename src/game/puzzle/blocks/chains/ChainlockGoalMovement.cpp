/*
 * Plays one flight as a single routine: a hidden wait, a hop, the way to the goal, a fade and the
 * return to the pool. The caller learns of the arrival and of the end through its two callbacks.
 */
#include "game/puzzle/blocks/chains/ChainlockGoalMovement.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/render/SpriteRenderer.h"
#include "game/assets/SpriteExtensions.h"
#include "game/assets/pools/PooledObject.h"

namespace game {
namespace {

constexpr float kArrivalScale = 0.45f;

// Seconds.
constexpr float kHidden = 0.3f;
constexpr float kHop = 0.1f;
constexpr float kShortestFlight = 0.45f;
constexpr float kLongestFlight = 0.65f;
constexpr float kFade = 0.35f;

} // namespace

DESCRIBE(ChainlockGoalMovement) {
    FIELD(mMoveSpeed);
    FIELD(mAnimator);
    FIELD(mSprite);
}

Routine ChainlockGoalMovement::Fly(Flight flight) {
    Object().SetWorldPosition(flight.from);
    Object().SetScale(1);
    SetBlockSprite(mSprite, flight.sprite);
    SetAnimation(GoalStep::Waiting);
    mSprite->SetEnabled(false);
    co_await Seconds(kHidden);

    mSprite->SetEnabled(true);
    SetAnimation(GoalStep::Hop);
    co_await Seconds(kHop);

    SetAnimation(GoalStep::Fly);
    // At a speed of 10, a distance of 5 takes 0.5 seconds, while 2 is raised from 0.2 to 0.45 and
    // 20 is cut from 2 to 0.65.
    const float seconds = std::clamp(Distance(flight.from, flight.goal) / mMoveSpeed, kShortestFlight, kLongestFlight);
    // This isn't awaited, but has the same length as the move, so both end together.
    TweenScale(Object(), {kArrivalScale, kArrivalScale}, seconds).With(Ease::QuadInOut);
    co_await TweenMove(Object(), flight.goal, seconds, Space::World).With(Ease::QuadInOut);

    Object().SetScale(1);
    SetAnimation(GoalStep::Arrive);
    flight.goalCallback();
    co_await Seconds(kFade);

    flight.endCallback();
    PuzzlePoolExtension::ReturnOrDestroy(Object());
}

void ChainlockGoalMovement::SetAnimation(GoalStep step) {
    mAnimator->SetInteger("GoalStep", static_cast<int>(step));
}

} // namespace game
