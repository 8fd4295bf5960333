/*
 * Switches an offer's button between its faces and fills only what the chosen one needs: the price
 * for PERCHASE, the remaining time for COOLTIME, nothing for the other two. The enum's value
 * serves as the index, so a new ShopButtonType needs its face at the same place in mFaces.
 */
#include "game/shop/items/UIShopPriceButton.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/frame/ObjectExtensions.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIShopPriceButton) {
    FIELD(mFaces);
    FIELD(mPriceGroup);
    FIELD(mNotConnectPriceGroup);
    FIELD(mPerchaseIcon);
    FIELD(mPerchaseLable);
    FIELD(mFreeLabelObject);
    FIELD(mFreeBadge);
    FIELD(mCooltimeLabel);
}

void UIShopPriceButton::Show(const ShopTable& offer, ShopButtonType type) {
    ShowOnly(mFaces, static_cast<int>(type));
    if (type == ShopButtonType::PERCHASE) ShowPrice(offer);
    if (type == ShopButtonType::COOLTIME) SetCooltimeTimer(SecondsOfCooltime(offer));
}

// A cash price comes from the store and may not be available, in which case another group takes
// the place of the price. Only offers for other money can be free: a price of 0 hides icon and
// number and shows the free label and badge.
void UIShopPriceButton::ShowPrice(const ShopTable& offer) {
    const InAppPurchaseManager& store = *InAppPurchaseManager::Instance();
    const bool isCash = MoneyOf(offer) == GoodsType::Cash;
    const bool isFree = !isCash && offer.price == 0;
    const bool isKnown = !isCash || store.CanGetPrice(offer.index);
    mPriceGroup->SetActive(isKnown);
    mNotConnectPriceGroup->SetActive(!isKnown);
    mFreeLabelObject->SetActive(isFree);
    mFreeBadge->SetActive(isFree);
    SetActiveSelf(mPerchaseIcon, !isCash && !isFree);
    SetActiveSelf(mPerchaseLable, !isFree);
    mPerchaseIcon->SetSprite(IconOfItem(offer.moneyType));
    mPerchaseLable->SetText(isCash ? store.GetProductPrice(offer.index) : UIUtils::GetCountComma(offer.price));
}

void UIShopPriceButton::SetCooltimeTimer(int64_t seconds) {
    // The exchange stores the new value and returns the old one, so a second call with 59 stops
    // here. Before the first call the optional is empty and equals no number, so the text is
    // written even for 0.
    if (std::exchange(mShownSeconds, seconds) == seconds) return;
    mCooltimeLabel->SetText(UIUtils::GetTimeString(seconds, TimeStringType::LongTimePattern2));
}

} // namespace game
