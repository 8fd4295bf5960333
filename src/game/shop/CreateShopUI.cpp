/*
 * Brings the shop to the front on a given tab. `MoveShop` picks the tab from the kind of goods,
 * `CreateShopUI` puts the buy popup away, and `CreateLobbyShopUI` then reuses the shop window or
 * opens it.
 */
#include "game/shop/CreateShopUI.h"

#include "game/shop/UIShopBuyPopup.h"
#include "game/shop/UIWindowShop.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIManager.h"

namespace game::UIUtils {

void CreateShopUI(ShopTabTalbeType tab) {
    // Goes first, because with a popup on top the shop would fail the `GetTopUI` test below and be
    // opened anew.
    if (auto* popup = UIManager::Instance()->FindUIWindow<UIShopBuyPopup>(Inactive::Skip)) popup->InActive();
    CreateLobbyShopUI(tab);
}

void CreateLobbyShopUI(ShopTabTalbeType tab) {
    UIManager& windows = *UIManager::Instance();
    auto* shop = windows.FindUIWindow<UIWindowShop>(Inactive::Skip);
    if (shop && !shop->IsClose() && shop == windows.GetTopUI()) return shop->SetInfo(UIWindowShopData{tab});
    // A shop that is closing or lies under another window is put away and opened again in front.
    if (shop) shop->InActive();
    windows.OpenModalWindow<UIWindowShop>({tab});
}

void CreateShopHeartUI() {
    CreateShopUI(ShopTabTalbeType::Heart);
}

void MoveShop(GoodsType type) {
    switch (type) {
    case GoodsType::Heart: return CreateShopUI(ShopTabTalbeType::Heart);
    case GoodsType::Diamond: return CreateShopUI(ShopTabTalbeType::Diamond);
    case GoodsType::Gold: return CreateShopUI(ShopTabTalbeType::Gold);
    case GoodsType::Star: return UIServices::Current().OpenShortcut(Shortcuts::STAGE);
    default: return;
    }
}

} // namespace game::UIUtils
