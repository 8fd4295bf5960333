#include "engine/ui/ScrollPhysics.h"

#include "engine/core/Clock.h"

#include <numeric>
#include <utility>

namespace engine {
namespace {

constexpr float kGive = 0.55f;    ///< The share of the first unit past the end that is seen.
constexpr float kFriction = 2.3f; ///< Speed falls to a third in 1 / this seconds.
constexpr float kStiffness = 14;  ///< A bounce turns round after 1 / this seconds.
constexpr float kRestSpeed = 20;
constexpr float kRestDistance = 1;
constexpr float kTopSpeed = 12000;

GlideTick Coast(float velocity) {
    if (std::abs(velocity) < kRestSpeed) return {.rests = true};
    const float slowed = velocity * std::exp(-kFriction * kTickSeconds);
    return {(velocity - slowed) / kFriction, slowed};
}

GlideTick Bounce(float velocity, float overshoot) {
    const float fade = std::exp(-kStiffness * kTickSeconds);
    const float drift = (velocity + kStiffness * overshoot) * kTickSeconds;
    const float next = (overshoot + drift) * fade;
    const float nextVelocity = (velocity - kStiffness * drift) * fade;
    if (std::abs(next) < kRestDistance && std::abs(nextVelocity) < kRestSpeed) return {-overshoot, 0, true};
    return {next - overshoot, nextVelocity};
}

} // namespace

float Resisted(float pull, float viewLength) {
    return pull * kGive / (1 + std::abs(pull) * kGive / std::max(viewLength, 1.0f));
}

float PullBehind(float overshoot, float viewLength) {
    constexpr float kLeastRoom = 0.01f;
    return overshoot / kGive / std::max(1 - std::abs(overshoot) / std::max(viewLength, 1.0f), kLeastRoom);
}

GlideTick GlideOn(float velocity, float overshoot) {
    return overshoot == 0 ? Coast(velocity) : Bounce(velocity, overshoot);
}

void DragSpeed::EndTick() {
    mSteps[mTicks++ % mSteps.size()] = std::exchange(mThisTick, {});
}

Vec2 DragSpeed::AtRelease() const {
    // A finger mostly lifts where it was seen last: that tick is no pause.
    DragSpeed all = *this;
    if (mThisTick != Vec2{} || mTicks == 0) all.EndTick();
    const float seconds = static_cast<float>(std::min(all.mTicks, mSteps.size())) * kTickSeconds;
    const Vec2 velocity = std::accumulate(all.mSteps.begin(), all.mSteps.end(), Vec2{}) / seconds;
    return velocity.Normalized() * std::min(velocity.Length(), kTopSpeed);
}

} // namespace engine
