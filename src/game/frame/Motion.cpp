/*
 * Builds the game's ready movements as tweens from the shared times and curves. Scale moves either
 * head for a target through ScaleTo, or swing out and back through ScaleFromRest, whose curves end
 * at 0 and so at scale 1. CountUp and FlyTo finish by starting a Swell, which takes over the scale
 * of the object it is given.
 */
#include "game/frame/Motion.h"

namespace game::motion {
namespace {

constexpr Vec2 kRest{1, 1};

Tween ScaleTo(SceneObject& object, Vec2 to, const Move& move) {
    return TweenScale(object, to, move.seconds).With(move.curve).Exclusive();
}

/// For the curves that go there and back: however it is scaled now, it ends at rest.
Tween ScaleFromRest(SceneObject& object, Vec2 peak, const Move& move) {
    const auto show = [&object, peak](float share) { object.SetScale(Lerp(kRest, peak, share)); };
    return Tween::Start(object, move.seconds, show, Tween::Channel::Scale).With(move.curve).Exclusive();
}

} // namespace

Tween Press(SceneObject& object) {
    const Tween press = ScaleTo(object, kPressedScale, kPress);
    // A tween starts in the next tick, but a touch is answered in its own.
    object.SetScale(Lerp(object.Scale(), kPressedScale, kPress.curve.At(kTickSeconds / kPress.seconds)));
    return press;
}

Tween Release(SceneObject& object) {
    return ScaleTo(object, kRest, kRelease);
}

Tween Pop(SceneObject& object) {
    // The curve ends at its goal, so the object stays at 1.12 until something else scales it.
    return ScaleTo(object, kRest * kPopScale, kPop);
}

Tween Land(SceneObject& object) {
    return LandWith(object, kLandSquash);
}

Tween LandWith(SceneObject& object, float squash) {
    // With a squash of 0.06 the peak is 1.06 wide and 0.94 high.
    return ScaleFromRest(object, {1 + squash, 1 - squash}, kLand);
}

Tween Hint(SceneObject& patch) {
    return ScaleFromRest(patch, kRest * kHintScale, kHint).Loop(kForever);
}

Tween Swell(SceneObject& object) {
    return ScaleFromRest(object, kRest * kSwellScale, kSwell);
}

Tween Appear(SceneObject& object, int index, int count) {
    constexpr float kRise = 24;
    constexpr float kApart = 0.05f;
    constexpr float kLongestRow = 0.4f;
    KillTweens(object, Completion::Run); // An earlier appearance has not reached its place yet.
    // Five objects keep the gap of 0.05, since 0.25 / 4 is 0.0625. Eleven get 0.25 / 10 = 0.025,
    // so the last starts at 0.25 s and ends at 0.4 s. The inner max avoids dividing by zero for a
    // count of 1.
    const float apart = std::min(kApart, (kLongestRow - kAppear.seconds) / static_cast<float>(std::max(count - 1, 1)));
    const auto show = [&object, place = object.Position()](float share) {
        object.SetActive(true);
        object.SetPosition(place - Vec2{0, kRise * (1 - share)});
    };
    object.SetActive(false);
    return Tween::Start(object, kAppear.seconds, show, Tween::Channel::Position)
        .With(kAppear.curve)
        .After(apart * static_cast<float>(index));
}

Tween CountUp(SceneObject& object, int from, int to, std::function<void(int)> show) {
    auto step = [&object, from, to, show = std::move(show), shown = std::optional<int>()](float share) mutable {
        // Worked in double, because a float can't hold every whole number above 16,777,216.
        const auto number = static_cast<int>(std::lround(std::lerp(from, to, double{share})));
        // Many steps round to the same number, and show hears only changes. If from equals to, the
        // first step shows it and swells.
        if (std::exchange(shown, number) == number) return;
        if (number == to) Swell(object);
        show(number);
    };
    return Tween::Start(object, kCount.seconds, std::move(step)).With(kCount.curve);
}

Tween FlyTo(SceneObject& reward, SceneObject& purse) {
    constexpr float kArc = 0.22f; // Of the distance.
    constexpr float kTurn = 14;   // Further, and the light would be seen to turn with it.
    const Vec2 goal = purse.WorldPosition();
    const float turn = goal.x < reward.WorldPosition().x ? kTurn : -kTurn;
    const float height = kArc * Distance(reward.WorldPosition(), goal);
    return Sequence(reward)
        .Append(TweenJump(reward, goal, height, kFly.seconds, Space::World).With(kFly.curve))
        .Join(TweenRotate(reward, turn, kFly.seconds))
        .Then([purse = Ref<SceneObject>(purse)] {
            // The purse may be destroyed during the flight, and the Ref is then null.
            if (purse) Swell(*purse);
        });
}

} // namespace game::motion
