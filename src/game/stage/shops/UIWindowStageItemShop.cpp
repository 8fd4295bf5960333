/*
 * Holds the stage in ActionMode while a helper is on sale, and keeps the diamond count up to date.
 * SetInfo takes hold and listens for changes of goods; OnDeactivated undoes both. One flag pairs
 * the two, so that repeated calls don't register or release twice.
 */
#include "game/stage/shops/UIWindowStageItemShop.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIWindowStageItemShop) {
    FIELD(mDia);
    FIELD(mItems);
}

void UIWindowStageItemShop::SetInfo(const IUIInfoData& data) {
    HelperShop::SetInfo(data);
    OnGoodsChange();
    if (std::exchange(mHoldsStage, true)) return;
    UIEvent::AddEvent<EventGoodsChange, &Self::OnGoodsChange>(*this);
    PuzzleStageManager::Instance()->OnChangedBoostMode(BoosterModeType::ActionMode);
}

void UIWindowStageItemShop::OnDeactivated() {
    HelperShop::OnDeactivated();
    if (!std::exchange(mHoldsStage, false)) return;
    UIEvent::RemoveEvent<EventGoodsChange, &Self::OnGoodsChange>(*this);
    // The stage manager may be gone by the time the window goes, and Instance isn't called then.
    if (PuzzleStageManager::IsInstance())
        PuzzleStageManager::Instance()->OnChangedBoostMode(BoosterModeType::ActionExit);
}

void UIWindowStageItemShop::Refresh() {
    // This is a copy, so removing sold-out advertisement offers leaves the shared list whole.
    // Other sold-out offers stay in view.
    RowList<ShopTable> offers = Offers();
    std::erase_if(offers, [](const RowRef<ShopTable>& offer) {
        return MoneyOf(*offer) == GoodsType::Advertisement && ButtonTypeOf(*offer) == ShopButtonType::SOLD_OUT;
    });
    ShowOffers(mItems, offers);
}

bool UIWindowStageItemShop::TrustsItsClock() const {
    // Once the server has told its time, timed offers are sold without asking again.
    return TimeManager::Instance()->IsResponseServerTime();
}

void UIWindowStageItemShop::OnGoodsChange() {
    mDia->SetText(UIUtils::GetCountComma(CachingManager::Instance()->GetDiamondCount()));
}

} // namespace game
