#pragma once

// Draws and rolls. Both bounds can come up, and may be given in either order. A chance of 0 draws nothing.

#include "engine/core/Random.h"
#include "game/frame/Game.h"

namespace game {
namespace Math {

enum class Sign { AsDrawn, Random };

/// With `Sign::Random` it is multiplied by `RandomSign`.
int RandomInt(int min, int max, Sign sign = Sign::AsDrawn, Random& random = Chance::Get().Rules());
/// +1 two times in three, else -1.
int RandomSign(Random& random = Chance::Get().Rules());
bool RandomBool(Random& random = Chance::Get().Rules());
float RandomFloat(float min, float max, Random& random = Chance::Get().Rules());
float RandomFloat01(Random& random = Chance::Get().Rules());

} // namespace Math

bool ToRandomProb(int percent, Random& random = Chance::Get().Rules());
/// Cut to whole percent: 0.005 never comes true.
bool ToRandomProb(float fraction, Random& random = Chance::Get().Rules());
bool ToRandomProb2(int perMille, Random& random = Chance::Get().Rules());
/// Cut to whole per mille.
bool ToRandomProb2(float fraction, Random& random = Chance::Get().Rules());

template <class T> T ToRandomCase(int percent, T success, T failure, Random& random = Chance::Get().Rules()) {
    return ToRandomProb(percent, random) ? success : failure;
}

template <class T> T ToRandomCase2(int perMille, T success, T failure, Random& random = Chance::Get().Rules()) {
    return ToRandomProb2(perMille, random) ? success : failure;
}

/// `value` times a factor drawn from `min` to `max`, rounded down.
int ToRandomMul(int value, float min, float max, Random& random = Chance::Get().Rules());

} // namespace game
