#pragma once

// The cells that the six lessons on the board light up, each as column + 9 x row. The content check holds the levels
// of their stages to these.

#include <array>

namespace game::LessonCells {

constexpr int kColumns = 9;

/// Two that match: plain blocks in the first lesson, special ones in the fifth.
constexpr std::array kPair{31, 40};

/// Where the line and the bomb lie, above a group that would make one.
constexpr int kSpecial = 22;
constexpr std::array kGroupForLine{30, 31, 32, 40, 49};
constexpr std::array kGroupForBomb{30, 31, 32, 39, 40, 41, 48, 49, 50};

constexpr std::array kCrates{19, 20, 24, 25, 28, 29, 33, 34};
constexpr std::array kBesideCrates{2, 3, 4, 5, 6, 10, 11, 15, 16, 18, 21, 23, 26, 27, 30, 32, 35};

constexpr int kRainbow = 31;
constexpr std::array kGroupForRainbow{30, 32, 39, 40, 41, 48, 49, 50, 57, 58, 59, 66, 67, 68};

} // namespace game::LessonCells
