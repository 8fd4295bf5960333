/*
 * Fills the bar between two scores and, once the upper one is reached, swaps it for the lit star
 * with a celebration and a sound.
 */
#include "game/stage/screen/UIScoreProgressStar.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/assets/SoundManager.h"

namespace game {
namespace {

constexpr int kStarSound = 10314;

} // namespace

DESCRIBE(UIScoreProgressStar) {
    FIELD(mProgressBars);
    FIELD(mAchieveObject);
    FIELD(mCelebration);
}

void UIScoreProgressStar::SetAchieveScore(int startScore, int achieveScore, Held held) {
    mStartScore = startScore;
    mAachieveScore = achieveScore;
    mProgressBars->SetValue(0);
    mCelebration->SetActive(false);
    ShowAchieved(held == Held::Yes);
}

void UIScoreProgressStar::UpdateAchieved(int score) {
    // A lit star ignores further scores, so it celebrates at most once per `SetAchieveScore`.
    if (mAchieve) return;
    if (score <= mStartScore) return mProgressBars->SetValue(0);
    if (score < mAachieveScore) {
        // The score lies strictly between both ends here, so the length is above 0. From 100 to
        // 300, a score of 150 fills 50 / 200, a quarter.
        const auto length = static_cast<float>(mAachieveScore - mStartScore);
        return mProgressBars->SetValue(static_cast<float>(score - mStartScore) / length);
    }
    ShowAchieved(true);
    mCelebration->SetActive(true);
    SoundManager::PlaySound(kStarSound);
}

void UIScoreProgressStar::ShowAchieved(bool isAchieved) {
    mAchieve = isAchieved;
    mProgressBars->Object().SetActive(!isAchieved);
    mAchieveObject->SetActive(isAchieved);
}

} // namespace game
