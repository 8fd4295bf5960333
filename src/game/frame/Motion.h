#pragma once

// How the game moves. Toys have weight and softness: they start at once, swing past their goal a little, and settle.
// Take times and curves from here, so that all windows and blocks feel made by one hand.

#include "engine/motion/Tweens.h"
#include "game/frame/Game.h"

namespace game::motion {

/// A time, and the share of the way over it. Content knows each curve by its name without the k: `curve="Release"`.
struct Move {
    float seconds;
    Curve curve;
};

inline const Move kPress{0.06f, Curve::Define("Press", "QuadOut")};
/// A released button springs back, overshooting to 0.97 of its width and 1.05 of its height.
inline const Move kRelease{0.22f, Curve::Define("Release", "0:0:7 0.38:1.6 0.74:0.88 1:1")};
inline const Move kPop{0.12f, Curve::Define("Pop", "QuadOut")};
/// There and back.
inline const Move kLand{0.16f, Curve::Define("Land", "0:0:6 0.3:1 0.75:-0.15 1:0")};
/// There and back, then a rest.
inline const Move kHint{2.4f, Curve::Define("Hint", "0:0 0.3:1 0.7:0 1:0")};
/// There and back.
inline const Move kSwell{0.2f, Curve::Define("Swell", "0:0:6 0.3:1 1:0")};
/// An opening window grows from 0.8 of its size, overshoots to 1.03 and settles at 1.
inline const Move kWindowOpen{0.26f, Curve::Define("WindowOpen", "0:0:3.4 0.6:1.15 1:1")};
inline const Move kWindowClose{0.16f, Curve::Define("WindowClose", "QuadIn")};
inline const Move kDim{0.18f, Curve::Define("Dim", "QuadOut")};
inline const Move kAppear{0.15f, Curve::Define("Appear", "QuadOut")};
inline const Move kCount{0.5f, Curve::Define("Count", "QuartOut")};
inline const Move kFly{0.55f, Curve::Define("Fly", "0:0:0.7 1:1:1.5")};

constexpr Vec2 kPressedScale{1.05f, 0.92f};
constexpr float kPopScale = 1.12f;
/// Seconds from one block's pop to that of its neighbour, outwards from the finger.
constexpr float kPopStagger = 0.03f;
constexpr float kLandSquash = 0.06f;
constexpr float kHintScale = 1.06f;
constexpr float kSwellScale = 1.15f;
constexpr float kWindowOpenScale = 0.8f;
constexpr float kWindowClosedScale = 0.9f;
/// Strengths in UI units.
constexpr Shake kGreatestShake{.seconds = 0.4f, .strength = 16};

// Ready moves, for an object whose scale at rest is 1. Each takes over from whatever was scaling it.

Tween Press(SceneObject& object);
Tween Release(SceneObject& object);
/// Grows; `Then` let it burst.
Tween Pop(SceneObject& object);
Tween Land(SceneObject& object);
Tween LandWith(SceneObject& object, float squash);
/// For a block's patch, never the whole block. It goes on until it is killed.
Tween Hint(SceneObject& patch);
Tween Swell(SceneObject& object);

/// Hides it, and lets it rise into its place as number `index` of a row of `count`. Its tweens complete first.
Tween Appear(SceneObject& object, int index, int count);
/// Tells `show` each number on the way; the object swells at the last.
Tween CountUp(SceneObject& object, int from, int to, std::function<void(int)> show);
/// The reward flies on an arc to the purse, which swells when it arrives.
Tween FlyTo(SceneObject& reward, SceneObject& purse);

} // namespace game::motion
