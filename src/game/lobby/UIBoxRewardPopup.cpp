/*
 * Shows a chest's prize, sends it flying, and then tells the rest of the interface that the goods
 * have changed.
 */
#include "game/lobby/UIBoxRewardPopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Timers.h"
#include "game/frame/UIEvent.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/ObjectHelpers.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/widgets/UIStandardItem.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

/// By then box_reward.anim has brought the prize to its place.
constexpr float kSecondsToFlight = 0.98f;
constexpr float kSecondsToCounting = 1;

void TellGoodsChange() {
    UIEvent::Invoke<EventGoodsChange>();
}

} // namespace

DESCRIBE(UIBoxRewardPopup) {
    FIELD(mStandardItem);
    FIELD(mItemCount);
}

void UIBoxRewardPopup::Open(int itemIndex, int itemCount) {
    auto* popup = UIManager::Instance()->OpenModalWindow<UIBoxRewardPopup>();
    if (popup) popup->SetItemInfo(itemIndex, itemCount);
    else TellGoodsChange();
}

void UIBoxRewardPopup::SetItemInfo(int itemIndex, int itemCount) {
    SetText(mItemCount, UIUtils::GetCountForX(itemCount));
    mStandardItem->SetItem(itemIndex);
    // A timer left from an earlier prize would otherwise fly and drop the new one.
    CancelCalls(*this);
    mWaiting.emplace(itemIndex, itemCount);
    CallLater(*this, kSecondsToFlight, Time::Real, [this] {
        if (!IsClose()) mWaiting->FlyFrom(mStandardItem->Object().WorldPosition());
        mWaiting.reset();
    });
    // Later than the flight's 0.98 seconds, so mWaiting no longer holds the goods back when the
    // top bar counts.
    UIUtils::DelayUnScaledTime(kSecondsToCounting, TellGoodsChange);
}

} // namespace game
