/*
 * Draws the winning streak from the single number that BoosterStep gives: titles, reached steps,
 * slider and flame all follow it.
 */
#include "game/events/booster/UIEventBoosterPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/ProgressBar.h"
#include "game/events/booster/Booster.h"
#include "game/frame/Ratio.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"

namespace game {

DESCRIBE(UIEventBoosterPopup) {
    FIELD(mFlame);
    FIELD(mCurrentStep);
    FIELD(mStepSlider);
    FIELD(mGroupObjectArray);
    FIELD(mStepObjectArray);
    FIELD(mStepTitles);
}

void UIEventBoosterPopup::Refresh() {
    const int step = BoosterStep();
    const auto titleOf = [](size_t number) { return FilledText(TextId::StreakNow, number); };
    mCurrentStep->SetText(titleOf(step));
    for (size_t each = 0; each < mStepTitles.size(); ++each) mStepTitles[each]->SetText(titleOf(each + 1));
    for (int each = 0; const Link<SceneObject>& reached : mGroupObjectArray) reached->SetActive(each++ < step);
    // Steps count from 1 and objects from 0; without a streak the index is -1, which belongs to no
    // object.
    ShowOnly(mStepObjectArray, step - 1);
    mStepSlider->SetValue(Ratio(step, std::ssize(mStepTitles)));
    // The flame grows with each step.
    constexpr std::array kFlames{0.0f, 0.6f, 0.85f, 1.15f};
    // The clamp keeps steps above 3 at the last size, 1.15; step 0 shrinks the flame to nothing.
    const float flame = kFlames[std::clamp<size_t>(step, 0, kFlames.size() - 1)];
    mFlame->SetScale({flame, flame});
}

} // namespace game
