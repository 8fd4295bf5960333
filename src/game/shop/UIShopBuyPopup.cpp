/*
 * Asks the player to confirm one offer and carries the purchase through. A tap copies the offer
 * and its callbacks into a Purchase, then takes one of two ways: goods and advertisements are
 * settled by ShopBuyMsg, if need be after asking for the server's time, while cash goes through an
 * optional limit check and then the store. Answers may come when the popup is closed or shows
 * something else, so they reach it only through Purchase::Popup. The flag mBuyButtonClick locks
 * the button meanwhile, and each way that leaves the popup open for another try has to release it.
 */
#include "game/shop/UIShopBuyPopup.h"

#include "engine/core/Describe.h"
#include "game/account/GameAccountManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/ObjectExtensions.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/net/WhileBusy.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/shop/ShopBuy.h"
#include "game/shop/items/Offers.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/shop/purchase/ShopRequests.h"
#include "game/tables/TableStore.h"
#include "game/ui/UIServices.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/widgets/UIStandardItem.h"
#include "game/ui/windows/WindowText.h"

namespace game {
namespace {

constexpr int kTillSound = 28000;

void ReportNoConnection() {
    UINetworkErrorPopup::OpenModal();
    if (!WebManager::IsConnectServer()) GameAccountManager::Instance()->RequestLoginSession();
}

} // namespace

DESCRIBE(UIShopBuyPopup) {
    FIELD(mTimeTag);
    FIELD(mRemainTime);
    FIELD(mStandardItem);
    FIELD(mDescription);
    FIELD(mPerchaseIcon);
    FIELD(mPerchase);
    FIELD(mFreePerchase);
    FIELD(mSendMailLabel);
    OPERATION(OnConfirmClick);
}

// The popup may have been opened again for another offer, so being alive and open isn't enough. A
// purchase begun at opening 3 gets null when the popup is at opening 4.
UIShopBuyPopup* UIShopBuyPopup::Purchase::Popup() const {
    return popup && !popup->IsClose() && popup->Opening() == opening ? popup.Get() : nullptr;
}

void UIShopBuyPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* record = data.As<Data>();
    if (!record || !record->offer) return Close();

    const ShopTable& offer = *record->offer;
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(offer.itemId);
    // An earlier purchase can't release the lock for this opening, as its Popup() is null by now,
    // so each opening starts unlocked.
    mBuyButtonClick = false;
    mStandardItem->SetItem(offer.itemId);
    mDescription->SetText(item ? UIUtils::GetQuantityForX(item->name, TotalOf(offer)) : "");
    // All else that costs money comes at once.
    mSendMailLabel->SetActive(MoneyOf(offer) == GoodsType::Cash && item && item->package != 0);
    ShowPrice(offer);
    mGoodsEnd = record->goodsEnd;
    // Zero differs from the current time, so the Update below writes the remaining time at once
    // instead of keeping an old text.
    mShownAt = 0;
    mTimeTag->SetActive(mGoodsEnd != 0);
    Update();
}

void UIShopBuyPopup::Update() {
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    // The exchange stores the current time and compares it with the one before, so the rest runs
    // once for each new value. With an end of 1000, the label gets 10 at 990, and at 1000 the
    // popup closes.
    if (IsClose() || mGoodsEnd == 0 || std::exchange(mShownAt, now) == now) return;
    if (now < mGoodsEnd) mRemainTime->SetText(UIUtils::GetRemainTime(mGoodsEnd - now, true));
    else Close();
}

void UIShopBuyPopup::ShowPrice(const ShopTable& offer) {
    const bool isCash = MoneyOf(offer) == GoodsType::Cash;
    // Cash is excluded first: its price comes from the store by product, so a 0 in the row doesn't
    // make it free.
    const bool isFree = !isCash && offer.price == 0;
    mFreePerchase->SetActive(isFree);
    SetActiveSelf(mPerchaseIcon, !isCash && !isFree);
    mPerchaseIcon->SetSprite(IconOfItem(offer.moneyType));
    if (isCash) mPerchase->SetText(InAppPurchaseManager::Instance()->GetProductPrice(offer.index));
    else if (isFree) mPerchase->SetText(TextTables::GetText(TextId::Free));
    else mPerchase->SetText(UIUtils::GetCountComma(offer.price));
}

void UIShopBuyPopup::OnConfirmClick() {
    const Purchase purchase{*GetInfoData().As<Data>(), *this, Opening()};
    const bool isCash = MoneyOf(*purchase.offer) == GoodsType::Cash;
    // This has to come before the lock. A tap repeated after the wait would otherwise find the
    // flag set and be ignored.
    if (isCash && UIServices::Current().WaitsForSession(TapAgain(*this, &Self::OnConfirmClick))) return;
    if (std::exchange(mBuyButtonClick, true)) return;
    if (isCash) BuyWithMoney(purchase);
    else BuyWithGoods(purchase);
}

void UIShopBuyPopup::BuyWithGoods(const Purchase& purchase) {
    const ShopTable& offer = *purchase.offer;
    // Without room for the hearts there is nothing to try again, so the popup closes and leaves
    // the lock to the next SetInfo.
    if (Sells(offer, GoodsType::Heart) && !UIUtils::IsRecivedHeart(offer.itemCount)) return Close();
    if (!NeedsServerTime(offer)) return SendShopBuyMessage(purchase);

    WebManager::Instance()->RequestServerTime([purchase](bool isKnown) {
        UIShopBuyPopup* popup = purchase.Popup();
        // Nothing has been taken at this point, so a purchase whose popup is gone can simply be
        // dropped.
        if (!popup) return;
        if (isKnown) return popup->SendShopBuyMessage(purchase);
        popup->mBuyButtonClick = false;
        ReportNoConnection();
    });
}

void UIShopBuyPopup::SendShopBuyMessage(const Purchase& purchase) {
    const ShopTable& offer = *purchase.offer;
    if (!Send(ShopBuyMsg{offer.index})) {
        mBuyButtonClick = false;
        return;
    }
    SoundManager::PlaySound(kTillSound);
    // A package shows its contents in a reward window, a single item flies from its picture. That
    // reads the position of mStandardItem, so it comes before Close.
    if (offer.package == 1) UIUtils::ShowRewards(GoodsOf(offer));
    else WaitingReward(offer.itemId, TotalOf(offer)).FlyFrom(mStandardItem->Object().WorldPosition());
    UIEvent::Invoke<EventGoodsChange>();
    if (purchase.onBought) purchase.onBought();
    Close();
}

void UIShopBuyPopup::BuyWithMoney(const Purchase& purchase) {
    // A limit below 1 means that there is no limit to ask the server about.
    if (purchase.offer->limitCount < 1) return PurchaseInStore(purchase);
    const auto onChecked = [purchase](const auto& answer) { OnLimitChecked(purchase, answer.code); };
    const auto check = std::bind_front(RequestShopCheck, purchase.offer->index);
    // A dropped request is settled here with a default answer, which releases the lock.
    if (WhileBusy(check, onChecked) == Sent::Dropped) ShopBuyCallback(purchase, {});
}

void UIShopBuyPopup::OnLimitChecked(const Purchase& purchase, ResponseError code) {
    if (code == ResponseError::NONE) {
        // If the player has closed the popup during the check, the purchase ends here, before the
        // store is asked.
        if (purchase.Popup()) PurchaseInStore(purchase);
        return;
    }
    ReportNoConnection();
    // The server knows of a purchase that this save didn't, so the session is not trusted any further.
    if (code == ResponseError::PURCHASED_LIMIT)
        GameAccountManager::Instance()->OnLogout(GameAccountManager::SignOut::No);
    ShopBuyCallback(purchase, {.code = code});
}

void UIShopBuyPopup::PurchaseInStore(const Purchase& purchase) {
    const auto onAnswer = [purchase](const StoreAnswer& answer) { ShopBuyCallback(purchase, answer); };
    InAppPurchaseManager::Instance()->PurchageItem(*purchase.offer, onAnswer);
}

void UIShopBuyPopup::ShopBuyCallback(const Purchase& purchase, const StoreAnswer& answer) {
    // Popup() is asked again further down, because onStoreAnswer runs in between and may close the
    // popup or open it for another offer.
    if (UIShopBuyPopup* popup = purchase.Popup()) popup->mBuyButtonClick = false;
    // Without an answer the outcome is open: the popup stays, unlocked, and the window behind it
    // isn't told.
    if (answer.code == ResponseError::NO_ANSWER) return;
    if (answer.success) SoundManager::PlaySound(kTillSound);
    if (purchase.onStoreAnswer) purchase.onStoreAnswer(answer);
    if (UIShopBuyPopup* popup = purchase.Popup()) popup->Close();
}

} // namespace game
