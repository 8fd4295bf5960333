/*
 * Runs one helper slot of the ready window. `Set` stores the helper and whether it can be used,
 * and `SkillCountRefresh` derives the look from that and the count in the save, again after each
 * change of goods. A tap flips the tick if the player owns one, or else opens the shop, and the
 * window reads the result through `GetUseItemIndex`.
 */
#include "game/stage/ready/UIStageReadyItem.h"

#include "engine/core/Describe.h"
#include "game/ads/AdManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/shop/OfferChecks.h"
#include "game/stage/shops/UIWindowStageReadyShop.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// Just one helper can be had for an ad, and only while views of that ad remain. A shop tab without
// offers counts as a yes; otherwise at least one offer must take an ad as its price and be within
// its limit.
bool IsOfferedForAd(int item) {
    constexpr int kAdHelper = 9000;
    if (item != kAdHelper || AdManager::Instance()->GetRemainCount(AdApiType::ITEM_FIRE) < 1) return false;
    const GameTableManager& tables = *GameTableManager::Instance();
    const RowList<ShopTable>& offers = tables.GetTabShopTableList(tables.GetSkillItemTab(item));
    return offers.empty() || std::ranges::any_of(offers, [](const RowRef<ShopTable>& offer) {
               return offer->moneyType == static_cast<int>(GoodsType::Advertisement) &&
                      UIUtils::LimitCountCheck(*offer);
           });
}

} // namespace

DESCRIBE(UIStageReadyItem) {
    FIELD(mButton);
    FIELD(mIcon);
    FIELD(mCountBgObj);
    FIELD(mlabelCnt);
    FIELD(mBuyObject);
    FIELD(mAdObject);
    FIELD(mObjCheck);
    FIELD(mLock);
    FIELD(mNotHaveColor);
    OPERATION(OnClickButton);
}

/// The purses above the window lead to the shop, which sells helpers too.
void UIStageReadyItem::OnCreated() {
    UIEvent::AddEvent<EventGoodsChange, &UIStageReadyItem::SkillCountRefresh>(*this);
}

void UIStageReadyItem::Set(const ItemTable& skill, Usable usable) {
    mSkill = skill;
    mUsable = usable;
    SetSprite(mIcon, skill.icon);
    mLock->SetActive(usable == Usable::No);
    mButton->SetInteractable(usable == Usable::Yes);
    // A slot is set again at each opening, so the tick of the last time has to go.
    mObjCheck->SetActive(false);
    SkillCountRefresh();
}

std::optional<int> UIStageReadyItem::GetUseItemIndex() const {
    // The count is asked again, because a tick can outlast the last item.
    return mObjCheck->IsActiveSelf() && Count() > 0 ? std::optional(mSkill.index) : std::nullopt;
}

int64_t UIStageReadyItem::Count() const {
    return CachingManager::Instance()->GetItemCount(mSkill.index);
}

void UIStageReadyItem::SkillCountRefresh() {
    const bool isUsable = mUsable == Usable::Yes;
    const bool isOwned = Count() > 0;
    SetColor(mIcon, isUsable && isOwned ? Color() : mNotHaveColor);
    SetText(mlabelCnt, UIUtils::GetCountForX(Count()));
    mCountBgObj->SetActive(isUsable && isOwned);
    // At most one of count, ad and buy sign is shown. With 3 in stock it is the count, with 0 the
    // ad if there is one, else the buy sign. A locked slot shows none of them.
    const bool showsAd = isUsable && !isOwned && IsOfferedForAd(mSkill.index);
    mAdObject->SetActive(showsAd);
    mBuyObject->SetActive(isUsable && !isOwned && !showsAd);
}

void UIStageReadyItem::OnClickButton() {
    if (Count() > 0) return mObjCheck->SetActive(!mObjCheck->IsActiveSelf());

    auto* shop = UIManager::Instance()->OpenModalWindow<UIWindowStageReadyShop>();
    if (!shop) return;
    // The shop gets a callback that tests the reference, since this slot may be gone by the time
    // of the purchase.
    shop->Init(mSkill, [self = Ref(*this)] {
        if (self) self->OnItemBuySuccess();
    });
}

void UIStageReadyItem::OnItemBuySuccess() {
    SkillCountRefresh();
    // A bought helper is ticked at once, provided that the save already counts it.
    mObjCheck->SetActive(Count() > 0);
}

} // namespace game
