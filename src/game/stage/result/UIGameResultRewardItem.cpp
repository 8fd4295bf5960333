/*
 * Shows one reward in two steps: SetItemInfo fills the slot but keeps its content hidden, and
 * Reveal later pops it in with a sound. Reveal relies on the index and count that SetItemInfo has
 * stored, so that call comes first.
 */
#include "game/stage/result/UIGameResultRewardItem.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

constexpr int kRewardSound = 22503;
constexpr int kCoinSound = 20006;

} // namespace

DESCRIBE(UIGameResultRewardItem) {
    FIELD(mCell);
    FIELD(mIcon);
    FIELD(mCountLabel);
}

void UIGameResultRewardItem::SetItemInfo(int itemIndex, int itemCount) {
    mItemIndex = itemIndex;
    mItemCount = itemCount;
    Object().SetActive(itemCount > 0);
    mCell->SetActive(false);
    if (itemCount < 1) return;

    const RowRef<ItemTable> item = GameTableManager::Instance()->GetItemTable(itemIndex);
    mIcon->Object().SetActive(static_cast<bool>(item));
    if (item) SetSprite(mIcon, item->icon);
    // This must come before the text is set, or a leftover step could write over the new number.
    KillTweens(mCountLabel->Object(), Completion::Run); // The last result's gold may still be counting.
    SetText(mCountLabel, UIUtils::GetCountComma(itemCount));
}

void UIGameResultRewardItem::Reveal() {
    mCell->SetActive(true);
    motion::Swell(*mCell).In(Time::Real);
    const bool isGold = mItemIndex == static_cast<int>(GoodsType::Gold);
    SoundManager::PlaySound(isGold ? kCoinSound : kRewardSound);
    if (!isGold) return;

    const auto show = [label = Ref(*mCountLabel)](int count) { SetText(label, UIUtils::GetCountComma(count)); };
    // The label already holds the full amount from SetItemInfo, which would show until the count's
    // first step.
    show(0);
    motion::CountUp(mCountLabel->Object(), 0, mItemCount, show).In(Time::Real);
}

} // namespace game
