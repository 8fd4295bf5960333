#include "game/shop/CreateShopUI.h"

#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"

namespace game::UIUtils {

void CreateShopUI(ShopTabTalbeType tab) {
    // LATER shop: a shown UIShopBuyPopup is deactivated.
    CreateLobbyShopUI(tab);
}

void CreateLobbyShopUI(ShopTabTalbeType /*tab*/) {
    // LATER shop: a UIWindowShop on top changes its tab; otherwise it is opened anew on this one.
}

// LATER shop: CreateShopBuyPopup, which opens the buy popup for a row, and the top bar's OnPackageClick.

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
