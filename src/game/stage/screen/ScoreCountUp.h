#pragma once

#include "game/frame/Game.h"

#include <vector>

namespace game {

/// Whether the points are those for the moves that a win has left over.
enum class Points { Played, Bonus };

/// How the shown score runs up to the real one: evenly along the star bar, which takes two seconds in all, and then
/// quickly through what lies beyond the last star.
class ScoreCountUp {
public:
    /// `steps` are the scores of the stars, rising; there is at least one.
    ScoreCountUp(std::vector<int> steps, int from, int to, Points points);

    float Seconds() const { return mFillSeconds + mOverSeconds; }
    int ScoreAt(float seconds) const;

private:
    /// 0 below the first star.
    int GetScoreStep(int star) const { return star < 0 ? 0 : mSteps[star]; }
    /// The place of a score on the bar, in stars: 1.5 is halfway from the first to the second.
    float GetPersent(int score) const;
    int GetCurrentScore(float place) const;

    std::vector<int> mSteps;
    int mFrom;
    int mTo;
    int mOverFrom; ///< Where the count beyond the bar begins.
    float mFillSeconds;
    float mOverSeconds;
};

} // namespace game
