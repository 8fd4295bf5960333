/*
 * Builds the ready-made tweens for position, scale, rotation, jumps, paths and shakes. Each hands
 * over functions that put the object where it belongs at a given share of the way. Jumps and paths
 * read their starting point when first shown, not when made, so a delayed one sets off from where
 * the object is by then. A shake instead adds an offset to a place that others may go on changing,
 * and takes it back if it is cancelled.
 */
#include "engine/motion/Tweens.h"

#include "engine/core/Random.h"

// A tween is only shown while its owner lives, so these may hold the object itself.

namespace engine {
namespace {

using Channel = Tween::Channel;

Vec2 PositionOf(const SceneObject& object, Space space) {
    return space == Space::Local ? object.Position() : object.WorldPosition();
}

void Put(SceneObject& object, Vec2 position, Space space) {
    if (space == Space::Local) object.SetPosition(position);
    else object.SetWorldPosition(position);
}

// Leads an object along straight legs at a pace measured over the whole length, not leg by leg. It
// keeps state between calls: the distances from the first call, and how many legs have been
// announced.
class PathWalker {
public:
    PathWalker(SceneObject& object, std::vector<Vec2> points, Space space, std::function<void(int)> setsOff)
        : mObject(object), mPoints(std::move(points)), mSpace(space), mSetsOff(std::move(setsOff)) {}

    void operator()(float share) {
        if (mDistances.empty()) Measure();
        // Without points there is only the starting place, and no leg for the search below.
        if (mPoints.size() < 2) return;
        const float distance = Clamp01(share) * mDistances.back();
        // The last distance is left out, so the search ends there at the latest; the first is 0
        // and never beyond `distance`, so `goal` is at least 1. With distances 0, 3 and 7, share
        // 0.5 gives 3.5: goal 2, with 3.5 of its 4 left.
        const auto next = std::upper_bound(mDistances.begin(), mDistances.end() - 1, distance);
        const auto goal = static_cast<size_t>(next - mDistances.begin());
        const float left = *next - distance;
        // With nothing left it takes the goal itself, which also avoids dividing by zero when all
        // points coincide.
        Put(*mObject, left > 0 ? Lerp(mPoints[goal], mPoints[goal - 1], left / (*next - next[-1])) : mPoints[goal],
            mSpace);
        while (mReported < goal && mSetsOff && mObject) mSetsOff(static_cast<int>(mReported++));
    }

private:
    void Measure() {
        // The starting place becomes point 0, so leg number i leads to the caller's point i.
        mPoints.insert(mPoints.begin(), PositionOf(*mObject, mSpace));
        mDistances.push_back(0);
        for (size_t i = 1; i < mPoints.size(); ++i) {
            mDistances.push_back(mDistances.back() + Distance(mPoints[i - 1], mPoints[i]));
        }
    }

    Ref<SceneObject> mObject; ///< The listener may destroy it.
    std::vector<Vec2> mPoints;
    Space mSpace;
    std::function<void(int)> mSetsOff;
    std::vector<float> mDistances; ///< From the start to each point.
    // It catches up one by one: if a long tick goes from goal 1 to goal 3, legs 1 and 2 are both
    // announced.
    size_t mReported = 0;
};

/// Holds an object aside of the place where others put it.
class Displacement {
public:
    explicit Displacement(SceneObject& object) : mObject(object) {}

    void Set(Vec2 offset) {
        if (!mObject) return;
        // Whatever moved the object since the last call shifts its home as well. Home at 10 and
        // shown at 12, then found at 17: the home becomes 15.
        mHome += mObject->Position() - mShown;
        mShown = mHome + offset;
        mObject->SetPosition(mShown);
    }

private:
    Ref<SceneObject> mObject;
    Vec2 mHome;
    Vec2 mShown;
};

/// The turning points of a shake, from rest to rest.
std::vector<Vec2> SwingsOf(const Shake& shake) {
    constexpr float kMostSwings = 1000;
    Random& random = Chance::Get().Looks();
    const float count = std::clamp(std::round(shake.seconds * static_cast<float>(shake.vibrato)), 2.0f, kMostSwings);
    // One point more than swings. The first and last stay at zero, so at least two swings are
    // needed to have a turning point between them.
    std::vector<Vec2> swings(static_cast<size_t>(count) + 1);
    float degrees = random.Range(0.0f, 360.0f);
    for (size_t i = 1; i + 1 < swings.size(); ++i) {
        // With 5 swings the four turning points have strengths 1, 0.8, 0.6 and 0.4.
        const float fade = shake.fadesOut ? 1 - static_cast<float>(i - 1) / count : 1;
        swings[i] = UnitVector(degrees) * (shake.strength * fade);
        // About half a turn each time, so it swings to the other side, give or take `randomness`
        // degrees.
        degrees += 180 + random.Range(-1.0f, 1.0f) * shake.randomness;
    }
    return swings;
}

} // namespace

Tween TweenMove(SceneObject& object, Vec2 to, float seconds, Space space) {
    const auto get = [&object, space] { return PositionOf(object, space); };
    const auto set = [&object, space](Vec2 position) { Put(object, position, space); };
    return TweenTowards(object, to, seconds, get, set, Channel::Position);
}

Tween TweenScale(SceneObject& object, Vec2 to, float seconds) {
    const auto get = [&object] { return object.Scale(); };
    const auto set = [&object](Vec2 scale) { object.SetScale(scale); };
    return TweenTowards(object, to, seconds, get, set, Channel::Scale);
}

Tween TweenRotate(SceneObject& object, float toDegrees, float seconds) {
    const auto get = [&object] { return object.Rotation(); };
    const auto set = [&object](float degrees) { object.SetRotation(degrees); };
    return TweenTowards(object, toDegrees, seconds, get, set, Channel::Rotation);
}

Tween TweenJump(SceneObject& object, Vec2 to, float height, float seconds, Space space) {
    const auto show = [=, &object, from = std::optional<Vec2>()](float share) mutable {
        if (!from) from = PositionOf(object, space);
        // The arc is a parabola that adds the full height at share 0.5, three quarters of it at
        // 0.25 and nothing at the ends. At share 1 the target is used as it is, free of rounding.
        Put(object, share == 1 ? to : Lerp(*from, to, share) + Vec2{0, 4 * height * share * (1 - share)}, space);
    };
    return Tween::Start(object, seconds, show, Channel::Position).With(Ease::Linear);
}

Tween TweenPath(SceneObject& object, std::vector<Vec2> points, float seconds, Space space,
                std::function<void(int)> setsOff) {
    return Tween::Start(object, seconds, PathWalker(object, std::move(points), space, std::move(setsOff)),
                        Channel::Position);
}

Tween TweenShake(SceneObject& object, const Shake& shake) {
    // Shared, so that the cancel action takes back the very offset that the show has set.
    const auto displacement = std::make_shared<Displacement>(object);
    const auto show = [displacement, swings = SwingsOf(shake)](float share) {
        const float place = Clamp01(share) * static_cast<float>(swings.size() - 1);
        // At share 1 the place is the last point itself; held one lower, it is reached as the end
        // of the last swing. With 6 points, place 5 becomes swing 4 at its full length.
        const size_t last = std::min(static_cast<size_t>(place), swings.size() - 2);
        displacement->Set(Lerp(swings[last], swings[last + 1], place - static_cast<float>(last)));
    };
    return Tween::Start(object, shake.seconds, show).With(Ease::Linear).IfCancelled([displacement] {
        displacement->Set({});
    });
}

} // namespace engine
