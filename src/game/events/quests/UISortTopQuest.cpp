/*
 * Fills the card above the mission list with one of the given missions, and sets its claim slot to
 * match. The choice goes by position, so the caller has to pass the missions in the order in which
 * they are to be worked through.
 */
#include "game/events/quests/UISortTopQuest.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Format.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

DESCRIBE(UISortTopQuest) {
    FIELD(mSortTopDesc);
    FIELD(mSortTopProgress);
    FIELD(mSortTopSliderValue);
    FIELD(mSortTopReward);
    FIELD(mSortTopGlow);
}

void UISortTopQuest::SetSortTopInfo(std::span<const Mission> quests,
                                    std::function<void(const Mission&)> clickCallBack) {
    Object().SetActive(!quests.empty());
    if (quests.empty()) return;
    const auto open = std::ranges::find_if_not(quests, &Mission::IsRewarded);
    // If the first two are taken, the third is shown, done or not. Once all are taken, the last
    // one stays; back() relies on the empty case having returned above.
    const Mission& quest = open == quests.end() ? quests.back() : *open;

    mSortTopDesc->SetText(quest.GetDescription());
    mSortTopProgress->SetValue(quest.GetPersent());
    mSortTopSliderValue->SetText(Text::StringBuild("", quest.GetCount(), "/", quest.table->require));
    const ClaimState state = quest.IsRewarded() ? ClaimState::Taken
                             : quest.IsDone()   ? ClaimState::Ready
                                                : ClaimState::NotYet;
    mSortTopReward->Show(quest.table->rewardId, quest.table->rewardcount, state);
    // The closure keeps its own copy of the mission, as the span belongs to the caller and may be
    // refilled before the tap.
    mSortTopReward->OnClaim = [quest, click = std::move(clickCallBack)] { click(quest); };
    mSortTopGlow->SetActive(!quest.IsRewarded());
}

} // namespace game
