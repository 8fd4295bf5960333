#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

#include <optional>
#include <vector>

namespace game {

/// Also the order of the colours: red, yellow, blue, green.
enum class FireworkShape { Heart, Star, Drop, Clover };

enum class FireworkSize {
    Small, ///< Without light, so that nothing flashes more than three times a second.
    Large,
    Words, ///< The one in the middle, out of which the words come.
    Late,  ///< Beside the words, and as long as they.
};

/// Times are seconds from the win, places UI units around the middle of the screen.
struct Firework {
    FireworkSize size = FireworkSize::Small;
    FireworkShape shape = FireworkShape::Heart;
    Vec2 place;
    float radius = 0;
    float burst = 0;
    std::optional<float> launch; ///< A spare move carries it there from the dial.
};

/// The words stand from the one to the other.
constexpr float kWinWordsSeconds = 2;
constexpr float kWinFadeSeconds = 3.7f;

/// The spare moves leave while the dial counts them down, which takes so many seconds. A rocket may carry several.
std::vector<Firework> PlanFireworks(int spareMoves, float countSeconds);

} // namespace game
