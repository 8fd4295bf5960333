#pragma once

// The kinds of tween. Tween.h says what can be done with one.

#include "engine/core/Color.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"

namespace engine {

/// Whether a point is meant within the object's parent, or in the world.
enum class Space { Local, World };

Tween TweenMove(SceneObject& object, Vec2 to, float seconds, Space space = Space::Local);
Tween TweenScale(SceneObject& object, Vec2 to, float seconds);
/// Not by the shortest way: from 0 to 720 is two turns.
Tween TweenRotate(SceneObject& object, float toDegrees, float seconds);

/// An arc whose middle lies `height` above the straight way. Like a thrown thing it is linear unless told otherwise.
Tween TweenJump(SceneObject& object, Vec2 to, float height, float seconds, Space space = Space::Local);

/// From where it is through all points, in straight lines and with time shared out by length.
/// `setsOff` hears the index of each point, in order, when the object turns towards it.
Tween TweenPath(SceneObject& object, std::vector<Vec2> points, float seconds, Space space = Space::Local,
                std::function<void(int index)> setsOff = {});

struct Shake {
    float seconds = 0.3f;
    float strength = 8;    ///< How far it strays, in the units of the object's position.
    int vibrato = 30;      ///< Swings a second.
    float randomness = 90; ///< Degrees by which a swing may differ from straight back.
    bool fadesOut = true;
};

/// It adds to whatever else moves the object, and gives all back when it ends or is killed.
Tween TweenShake(SceneObject& object, const Shake& shake);

/// Hands each value between the two to `set`: numbers, vectors or colours.
template <class T, class Set> Tween TweenValue(Referable& owner, T from, T to, float seconds, Set set) {
    return Tween::Start(owner, seconds, [=](float share) mutable { set(share == 1 ? to : Lerp(from, to, share)); });
}

/// The same, from what `get` gives when it starts.
template <class T, class Get, class Set>
Tween TweenTowards(Referable& owner, T to, float seconds, Get get, Set set,
                   Tween::Channel channel = Tween::Channel::Other) {
    auto show = [=, from = std::optional<T>()](float share) mutable {
        if (!from) from = get();
        set(share == 1 ? to : Lerp(*from, to, share));
    };
    return Tween::Start(owner, seconds, std::move(show), channel);
}

/// For any component with `GetColor` and `SetColor`.
template <std::derived_from<Component> T> Tween TweenFade(T& target, float toAlpha, float seconds) {
    const auto get = [&target] { return target.GetColor().a; };
    const auto set = [&target](float alpha) { target.SetColor(target.GetColor().WithAlpha(alpha)); };
    return TweenTowards(target, toAlpha, seconds, get, set, Tween::Channel::Color);
}

} // namespace engine
