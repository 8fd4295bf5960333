/*
 * Works out a won stage's rewards from the arguments alone, without any stored state, so the same
 * input gives the same reward.
 */
#include "game/stage/StageRewards.h"

#include <cmath>

namespace game {
namespace {

constexpr int kMostMedals = 3;

} // namespace

// Single precision throughout: with doubles, some halves would fall on the other side.
int GetEventScore(int score, int percent) {
    if (percent < 1) return 0;
    // The product is taken in 64 bits: 50,000,000 at 50 percent is already 2.5 billion. A score of
    // 5 at 50 percent gives 2.5, which becomes 2.
    return static_cast<int>(std::nearbyint(static_cast<float>(int64_t{percent} * score) * 0.01f));
}

int16_t GetResultGrade(std::span<const int> starScore, int score) {
    int16_t grade = 0;
    for (size_t star = 0; star < starScore.size(); ++star) {
        // The last score reached decides, so they must rise: 250 against 100, 200, 300 gives 2.
        if (score >= starScore[star]) grade = static_cast<int16_t>(star + 1);
    }
    return grade;
}

int GetNewStars(StageModeType mode, int prevGrade, int grade) {
    return mode == StageModeType::Normal ? std::clamp(grade - prevGrade, 0, kMostStars) : 0;
}

int GetGoldReward(const GoldRates& rates, int spareMoves, int grade) {
    int gold = rates.forTheWin + std::max(spareMoves, 0) * rates.forEachSpareMove;
    for (int star = 0; star < grade && star < std::ssize(rates.forEachStar); ++star) gold += rates.forEachStar[star];
    return gold;
}

int GetMedalCount(StageModeType mode, int tries) {
    // One try earns 3, two earn 2, and three or more earn 1.
    return mode == StageModeType::Challenge ? kMostMedals : std::clamp(kMostMedals + 1 - tries, 1, kMostMedals);
}

} // namespace game
