/*
 * Shows a goal while keeping two counts apart: mCount follows the rules at once, and mShown is the
 * number on screen. LateUpdate lowers the number as the icons in flight land, and puts up the
 * check once the goal is met and none is on its way. Each OnIconSetsOff therefore needs its
 * OnIconArrives, or the check never comes.
 */
#include "game/stage/screen/UIGoalElement.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/popups/GoalCounts.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/BlockRows.h"

namespace game {
namespace {

constexpr int kCompleteSound = 10019;

} // namespace

DESCRIBE(UIGoalElement) {
    FIELD(image);
    FIELD(checkImage);
    FIELD(crossImage);
    FIELD(amountText);
}

void UIGoalElement::Fill(const CollectBlockGoal& goal) {
    mCount.Fill(goal);
    const RowRef<BlockData> block = TableStore::GetNullableData<BlockData>(goal.collect);
    if (!block) return;
    image->SetSprite(GoalIconOf(*block));
    mHasNumber = !mCount.IsDestroyAll() && !IsBossBlock(*block);
    amountText->SetText(mCount.IsDestroyAll() ? TextTables::GetText(TextId::GoalAll) : "");
    ShowAmount(goal.totalCount);
}

void UIGoalElement::UpdateGoal(const GameState& state) {
    // Kept for comparison, so that Lumi reacts only to an update that changes something.
    const GoalElement before = mCount;
    mCount.UpdateGoal(state);
    if (mCount.CurrentAmount() != before.CurrentAmount() || mCount.IsCompleted() != before.IsCompleted())
        UIEvent::SendExpression(ExpressionAni::PROGRESS);
}

void UIGoalElement::SetCollectAmount(int count) {
    mCount.SetCollectAmount(count);
    // Written directly, so here the number may also rise, which LateUpdate does not allow.
    ShowAmount(mCount.Remaining());
}

void UIGoalElement::SetCompletedTick(bool completed) {
    mShowsTick = true;
    amountText->Object().SetActive(false);
    checkImage->SetActive(completed);
    crossImage->SetActive(!completed);
}

void UIGoalElement::OnIconArrives() {
    --mIconsInFlight;
    motion::Swell(image->Object());
}

void UIGoalElement::LateUpdate() {
    // Ends the updates after the first tick, so the swell and the sound come once.
    if (mShowsTick) return;
    // With 10 shown, 3 collected and 3 icons flying, 7 + 3 keeps the 10; the first landing makes
    // it 9.
    if (const int left = mCount.Remaining() + mIconsInFlight; left < mShown) ShowAmount(left);
    if (!IsCompleted() || mIconsInFlight > 0) return;
    SetCompletedTick(true);
    motion::Swell(*checkImage);
    // The last goal leaves the word to the fanfare.
    if (!PuzzleStageManager::Instance()->IsGoalsComplete()) SoundManager::PlaySound(kCompleteSound);
}

void UIGoalElement::ShowAmount(int amount) {
    mShown = amount;
    if (mHasNumber) amountText->SetText(std::to_string(amount));
}

} // namespace game
