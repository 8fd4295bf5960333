/*
 * Fills a shop window with the offers of one tab, and turns the player away at the buy step while
 * an earlier period still runs. The store's answer goes to the base class first; only a successful
 * one goes on to the step that raises the event and closes the window.
 */
#include "game/shop/packages/UIWindowShopAdRemove.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/shop/items/UIShopItemBase.h"
#include "game/tables/GameTableManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIWindowShopAdRemove) {
    FIELD(mItemHelper);
}

void UIWindowShopAdRemove::SetInfo(const IUIInfoData& data) {
    UIWindowShopBase::SetInfo(data);
    Refresh();
}

void UIWindowShopAdRemove::Refresh() {
    ShowOffers(mItemHelper, GameTableManager::Instance()->GetTabShopTableList(ShopTabTalbeType::AdRemove));
}

void UIWindowShopAdRemove::OnBuytem(const RowRef<ShopTable>& offer) {
    // The check stands before the base class's buying step, so no payment is started for a period
    // that could not be used yet.
    if (CachingManager::Instance()->IsUseAdRemovePeriod()) UIWindowToast::Open(TextId::AdsAlreadyRemoved);
    else UIWindowShopBase::OnBuytem(offer);
}

void UIWindowShopAdRemove::ShopBuySuccessCallBack() {
    // Else it waits in the mailbox, of which the player was told.
    if (CachingManager::Instance()->IsUseAdRemovePeriod()) UIWindowToast::Open(TextId::PurchaseDone);
    UIEvent::Invoke<EventShopBuyRemoveItem>();
    Close();
}

void UIWindowShopAdRemove::ShopGoodsBuyCallback(const StoreAnswer& answer) {
    UIWindowShopBase::ShopGoodsBuyCallback(answer);
    if (answer.success) ShopBuySuccessCallBack();
}

} // namespace game
