/*
 * Draws a hanging rope by resizing one sprite and keeping a tail node at its lower end. Both moves
 * go through Stretch, which runs one tween at a time and feeds SetRopeLength with each value.
 * OnMoveTileToCreatePosition has to come before Destroy, since it records the length that Destroy
 * puts back.
 */
#include "game/puzzle/blocks/climbers/ClimbHookIcon.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweens.h"
#include "engine/render/SpriteRenderer.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {
namespace {

// In the template's units.
constexpr float kRopePerRow = 110.5f;
/// From the hook to the feet of a monkey in the top row.
constexpr float kShortestRope = 170;

constexpr float kSecondsBeforeDrop = 0.5f;
constexpr float kDropSeconds = 0.65f;

} // namespace

DESCRIBE(ClimbHookIcon) {
    FIELD(mTailNode);
    FIELD(mBodyRenderer);
}

Tween ClimbHookIcon::OnMoveTileToCreatePosition(int rows) {
    mInitLength = mBodyRenderer->Size().y;
    if (auto* animator = Object().Find<Animator>()) animator->SetTrigger("Spawn");
    return Stretch(rows, kDropSeconds).After(kSecondsBeforeDrop);
}

void ClimbHookIcon::OnMoveUpperCliming(int rows, float seconds) {
    Stretch(rows, seconds);
}

void ClimbHookIcon::SetBoosterHighlight(bool isHighlight) {
    // The order below is shifted from its present value, so a repeated call has to stop here or
    // the lift would add up.
    if (std::exchange(mIsHighlighted, isHighlight) == isHighlight) return;
    Object().ForEachBelow<SpriteRenderer>(Inactive::Include, [isHighlight](SpriteRenderer& picture) {
        picture.SetOrder(picture.Order() + (isHighlight ? kBoosterHighlightLift : -kBoosterHighlightLift));
        picture.SetSortingLayer(isHighlight ? SortingLayer::Middle : SortingLayer::Default);
    });
}

void ClimbHookIcon::Destroy() {
    SetBoosterHighlight(false);
    SetRopeLength(mInitLength);
    PuzzlePoolExtension::ReturnOrDestroy(Object());
}

Tween ClimbHookIcon::Stretch(int rows, float seconds) {
    mStretch.Kill();
    // Three rows down gives 3 * 110.5 + 170 = 501.5, and row 0 leaves 170.
    const float length = static_cast<float>(rows) * kRopePerRow + kShortestRope;
    const auto show = [this](float now) { SetRopeLength(now); };
    // Starting from the present size lets a stretch that was cut short go on without a jump.
    mStretch = TweenValue(*this, mBodyRenderer->Size().y, length, seconds, show).With(Ease::Linear);
    return mStretch;
}

void ClimbHookIcon::SetRopeLength(float length) {
    mBodyRenderer->SetSize({mBodyRenderer->Size().x, length});
    mTailNode->SetPosition({0, -length});
}

} // namespace game
