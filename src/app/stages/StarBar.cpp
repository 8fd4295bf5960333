/*
 * Turns a score into a number, a bar and lit stars. Reset takes the scores that earn the stars and
 * shows 0; CountTo then counts from the shown number to the new one. Each step goes through Show,
 * so a star lights and sounds when the counting number reaches it.
 */
#include "app/stages/StarBar.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Format.h"
#include "game/frame/Motion.h"

namespace app {

using namespace game;

namespace {

constexpr int kStarSound = 10314;

} // namespace

DESCRIBE(StarBar) {
    FIELD(mNumber);
    FIELD(mBar);
    FIELD(mStars);
}

void StarBar::Reset(std::vector<int> starScores) {
    mStarScores = std::move(starScores);
    // Stars without a score of their own get the largest int, which leaves them practically out of
    // reach.
    mStarScores.resize(mStars.size(), std::numeric_limits<int>::max());
    mCounting.Kill();
    Show(0);
}

// A count under way is stopped, and the new one goes on from the number last shown, so nothing
// jumps.
void StarBar::CountTo(int score) {
    mCounting.Kill();
    if (score != mShown)
        mCounting = motion::CountUp(mNumber->Object(), mShown, score, [this](int shown) { Show(shown); });
}

void StarBar::Show(int score) {
    mShown = score;
    mNumber->SetText(Text::Format("{0:n0}", score));
    float stars = 0;
    for (size_t i = 0; i < mStars.size(); ++i) {
        const int from = i == 0 ? 0 : mStarScores[i - 1];
        // Each star adds up to 1 for its own stretch. With stars at 100, 300 and 600, a score of
        // 200 gives 1 + 0.5 + 0, so the bar stands at half. The 1 in max avoids a division by zero
        // when two stars share a score.
        stars += Clamp01(static_cast<float>(score - from) / static_cast<float>(std::max(mStarScores[i] - from, 1)));
        const bool isReached = score >= mStarScores[i];
        if (isReached && !mStars[i]->IsActiveSelf()) {
            motion::Swell(*mStars[i]);
            SoundManager::PlaySound(kStarSound);
        }
        mStars[i]->SetActive(isReached);
    }
    mBar->SetValue(stars / static_cast<float>(mStars.size()));
}

} // namespace app
