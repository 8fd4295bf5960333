/*
 * Shows one mission as a row of the list and passes taps on to its owner. SetInfo replaces the
 * kept mission and callback along with the texts, so a row can be filled again for another
 * mission, and a tap is judged by the mission shown last.
 */
#include "game/events/quests/UIScrollItemQuest.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Format.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {
namespace {

// The values are positions in mLooks, so both must keep the same order.
enum Look { NotDone, Done, Taken, ToWatch };

Look LookOf(const Mission& quest) {
    if (quest.IsRewarded()) return Taken;
    if (!quest.IsDone()) return NotDone;
    // An advertisement mission gets its own look only once it is done and not yet rewarded; before
    // that it looks like the others.
    return quest.table->subType == QuestSubType::Advertisement ? ToWatch : Done;
}

} // namespace

DESCRIBE(UIScrollItemQuest) {
    FIELD(mTitle);
    FIELD(mDesc);
    FIELD(mProgress);
    FIELD(mSliderValue);
    FIELD(mReward);
    FIELD(mLooks);
    OPERATION(OnRewardClick);
}

void UIScrollItemQuest::SetInfo(const Mission& quest, ClickCallBack clickCallBack) {
    mQuest = quest;
    mClickCallBack = std::move(clickCallBack);
    mTitle->SetText(TextTables::GetText(quest.table->name));
    mDesc->SetText(quest.GetDescription());
    mProgress->Object().SetActive(quest.table->subType != QuestSubType::Advertisement);
    mProgress->SetValue(quest.GetPersent());
    mSliderValue->SetText(Text::StringBuild("", quest.GetCount(), "/", quest.table->require));
    ShowOnly(mLooks, LookOf(quest));
    // The whole note says that the reward waits, so the cell needn't.
    mReward->Show(quest.table->rewardId, quest.table->rewardcount,
                  quest.IsRewarded() ? ClaimState::Taken : ClaimState::NotYet);
}

void UIScrollItemQuest::OnRewardClick() {
    if (mQuest.table && mQuest.IsWaiting() && mClickCallBack) mClickCallBack(mQuest);
}

} // namespace game
