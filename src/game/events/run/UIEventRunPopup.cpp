/*
 * Draws the road of the run and lets the player take the next goal's rewards. Refresh rebuilds
 * everything from the goal table and the saved progress: the signposts, the cart and the panel
 * with the next rewards. A tap sends the command first, and once it is accepted Reveal plays the
 * cheer, shows the rewards and refreshes. The popup keeps no progress of its own, so NextRunGoal
 * is asked anew wherever the next goal matters.
 */
#include "game/events/run/UIEventRunPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "game/assets/SoundManager.h"
#include "game/events/run/Run.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

constexpr int kCheerSound = 27150;
constexpr float kRevealSeconds = 0.59f;

} // namespace

DESCRIBE(UIEvnetRunGoalInfo) {
    FIELD(mStage);
    FIELD(mLooks);
}

void UIEvnetRunGoalInfo::Show(const EventRunTable& goal, bool isTaken) {
    mStage->SetText(UIUtils::GetCountComma(goal.stage));
    // The numbers are places in `mLooks`. Taken is tested first, because a taken goal normally
    // counts as reached too.
    ShowOnly(mLooks, isTaken ? 2 : IsRunGoalReached(goal) ? 1 : 0);
}

DESCRIBE(UIEventRunPopup) {
    FIELD(mGoalInfoList);
    FIELD(mCart);
    FIELD(mCurrentStageLabel);
    FIELD(mRewardStageLabel);
    FIELD(mRewards);
    FIELD(mRewardStepGroup);
    FIELD(mRewardButtonObjects);
    OPERATION(OnReceiveItem);
}

void UIEventRunPopup::Refresh() {
    const RowList<EventRunTable> goals = RunGoals();
    // Nothing below works without a goal; PlaceCart in particular subtracts one from the number of
    // goals.
    if (goals.empty()) return Close();
    for (size_t place = 0; place < mGoalInfoList.size(); ++place) {
        // Signposts beyond the end of the table are hidden, and goals beyond the last signpost
        // aren't drawn.
        mGoalInfoList[place]->Object().SetActive(place < goals.size());
        if (place < goals.size())
            mGoalInfoList[place]->Show(*goals[place], RunProgress::kGoalsTaken.Hold(Progress(), goals[place]->index));
    }
    const int best = CachingManager::ConvertStageNum(CachingManager::Instance()->GetBestClearStageNormal());
    mCurrentStageLabel->SetText(FilledText(TextId::RunStagesCleared, UIUtils::GetCountComma(best)));
    PlaceCart();
    ShowNextRewards();
}

/// It waits beside the next goal, or rests at the last.
void UIEventRunPopup::PlaceCart() {
    // Held to the last goal that has a signpost. With 10 goals, 8 signposts and everything taken,
    // NextRunGoal gives 10 and the cart stops at place 7.
    const size_t stop = std::min(NextRunGoal(Progress()), std::min(RunGoals().size(), mGoalInfoList.size()) - 1);
    constexpr Vec2 kBesideGoal{-112, -70};
    mCart->SetPosition(mGoalInfoList[stop]->Object().Position() + kBesideGoal);
}

void UIEventRunPopup::ShowNextRewards() {
    const RowList<EventRunTable> goals = RunGoals();
    const size_t next = NextRunGoal(Progress());
    const bool isDone = next >= goals.size();
    ShowOnly(mRewardStepGroup, isDone ? 1 : 0);
    // `isDone` must be tested first, since `next` is then past the end of `goals`. The button
    // shows for a reached goal, otherwise its idle look.
    ShowOnly(mRewardButtonObjects, !isDone && IsRunGoalReached(*goals[next]) ? 0 : 1);
    if (isDone) return;

    const EventRunTable& goal = *goals[next];
    mRewardStageLabel->SetText(UIUtils::GetCountComma(goal.stage));
    // Limited by the cells as well as by both reward lists; cells left over are hidden below.
    const size_t count = std::min({mRewards.size(), goal.rewardId.size(), goal.rewardCount.size()});
    for (size_t reward = 0; reward < mRewards.size(); ++reward) {
        mRewards[reward]->Object().SetActive(reward < count);
        if (reward < count) mRewards[reward]->Show(goal.rewardId[reward], goal.rewardCount[reward]);
    }
}

void UIEventRunPopup::OnReceiveItem() {
    const RowList<EventRunTable> goals = RunGoals();
    const size_t next = NextRunGoal(Progress());
    // Guards against a tap while the window is closing, and against reading past the last goal.
    if (IsClose() || next >= goals.size()) return;
    if (Send(EventRunMsg{goals[next]})) StartRoutine(Reveal(goals[next]));
    else OnRefused();
}

/// The cart rears up at the goal.
Routine UIEventRunPopup::Reveal(RowRef<EventRunTable> goal) {
    // Held in the routine's own frame, so it lasts across the wait until the routine ends.
    const TouchLock lock;
    // Swaps the button for its idle look before the wait, as Refresh sets it anew only at the end.
    ShowOnly(mRewardButtonObjects, 1);
    SoundManager::PlaySound(kCheerSound);
    constexpr float kRearDegrees = 16;
    // Two passes of 0.295 seconds, up and back down, fill the 0.59 seconds waited for below.
    TweenRotate(*mCart, kRearDegrees, kRevealSeconds / 2).Loop(2, Looping::PingPong);
    co_await Seconds(kRevealSeconds);

    UIUtils::ShowRewards(RunRewards(*goal));
    Refresh();
}

} // namespace game
