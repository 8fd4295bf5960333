/*
 * Turns elapsed time into a shown score. The constructor fixes two spans, one for filling stars
 * and one for points beyond the last star, and ScoreAt walks through them in that order.
 * GetPersent and GetCurrentScore convert between score and bar place, so each star takes equal
 * time however many points it spans.
 */
#include "game/stage/screen/ScoreCountUp.h"

#include "engine/core/Math.h"

namespace game {
namespace {

constexpr float kWholeBarSeconds = 2;
/// So many points beyond the last star, or more, take `kLongestOver` seconds.
constexpr float kPointsOfLongestOver = 500;
constexpr float kLongestOver = 0.3f;

int Nearest(float value) {
    return static_cast<int>(std::lround(value));
}

} // namespace

ScoreCountUp::ScoreCountUp(std::vector<int> steps, int from, int to, Points points)
    : mSteps(std::move(steps)), mFrom(from), mTo(to), mOverFrom(std::max(mSteps.back(), from)) {
    const float starsToFill = std::max(GetPersent(to) - GetPersent(from), 0.0f);
    // With steps 100, 300 and 600, a run from 0 to 200 covers 1.5 of 3 stars and takes 1 second.
    mFillSeconds = starsToFill / static_cast<float>(mSteps.size()) * kWholeBarSeconds;
    mOverSeconds = Clamp01(static_cast<float>(to - mOverFrom) / kPointsOfLongestOver) * kLongestOver;
    if (points == Points::Bonus) mOverSeconds *= 2;
}

int ScoreCountUp::ScoreAt(float seconds) const {
    if (seconds >= Seconds()) return mTo;
    // A span of zero length is passed over before its division is reached.
    if (seconds < mFillSeconds)
        return GetCurrentScore(Lerp(GetPersent(mFrom), GetPersent(mTo), seconds / mFillSeconds));
    return mOverFrom + Nearest(static_cast<float>(mTo - mOverFrom) * (seconds - mFillSeconds) / mOverSeconds);
}

float ScoreCountUp::GetPersent(int score) const {
    float place = 0;
    for (int star = 0; star < std::ssize(mSteps); ++star) {
        const int start = GetScoreStep(star - 1);
        if (score >= mSteps[star]) place += 1;
        else if (score > start) place += static_cast<float>(score - start) / static_cast<float>(mSteps[star] - start);
    }
    return place;
}

int ScoreCountUp::GetCurrentScore(float place) const {
    int score = 0;
    for (int star = 0; star < std::ssize(mSteps); ++star) {
        const auto length = static_cast<float>(mSteps[star] - GetScoreStep(star - 1));
        // Rounded star by star, so a full star adds exactly its own points.
        score += Nearest(length * Clamp01(place - static_cast<float>(star)));
    }
    return score;
}

} // namespace game
