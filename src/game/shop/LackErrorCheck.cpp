/*
 * Turns three refusals of the server into a dialog and a visit to the matching shop tab.
 * `LackErrorCheck` picks the words and the tab, and `OfferShop` hands the tab to the dialog's
 * callback, which opens the shop later.
 */
#include "game/shop/LackErrorCheck.h"

#include "game/shop/CreateShopUI.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

bool OfferShop(TextId words, ShopTabTalbeType tab) {
    // The callback doesn't look at which button was clicked, so each click it hears of leads to
    // the shop.
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonThree, words,
                               [tab](DialogButtonClickType) { UIUtils::CreateShopUI(tab); });
    // Tells the caller that the code has been dealt with, though the dialog is still open.
    return true;
}

} // namespace

bool UIUtils::LackErrorCheck(ResponseError code) {
    switch (code) {
    case ResponseError::HEART_NOTENOUGH: return OfferShop(TextId::ServerLacksHearts, ShopTabTalbeType::Heart);
    case ResponseError::DIAMOND_NOTENOUGH: return OfferShop(TextId::ServerLacksDiamonds, ShopTabTalbeType::Diamond);
    case ResponseError::GOLD_NOTENOUGH: return OfferShop(TextId::ServerLacksGold, ShopTabTalbeType::Gold);
    default: return false;
    }
}

} // namespace game
