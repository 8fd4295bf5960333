#pragma once

// What a won stage earns, as rules over plain numbers. commands/StageEnd.cpp pays it.

#include "game/tables/rows/StageRows.h"

#include <span>

namespace game {

constexpr int kMostStars = 3;

/// `percent` of the score, to the nearest whole number; halves go to the even one.
int GetEventScore(int score, int percent);
/// The stars that a score reaches.
int16_t GetResultGrade(std::span<const int> starScore, int score);
/// Only the stars that the stage didn't have yet are paid.
int GetNewStars(StageModeType mode, int prevGrade, int grade);

struct GoldRates {
    int forTheWin = 0;
    int forEachSpareMove = 0;
    std::span<const int> forEachStar;
};
int GetGoldReward(const GoldRates& rates, int spareMoves, int grade);

/// The medals of the pass for a first clear: the fewer tries it took, the more.
int GetMedalCount(StageModeType mode, int tries);

} // namespace game
