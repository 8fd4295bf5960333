/*
 * Shows a shop building's offers, sells them and restocks the shelf for a price. The stock is
 * fetched afresh through Stock each time, and Refresh rebuilds the whole window from it. Update
 * compares the stock's refresh time with the one last shown: if they match, only the countdown is
 * renewed, otherwise the shelf is rebuilt. Buying and restocking each send a message and call
 * Refresh when it succeeds.
 */
#include "game/town/windows/UIWindowShopBuild.h"

#include "engine/core/Describe.h"
#include "engine/motion/Timers.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/BuildingShopBuy.h"
#include "game/town/commands/BuildingShopSellItemRefrsh.h"
#include "game/town/model/BuildingShop.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIItemShopBuild.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UICommonGoodsPopup.h"

namespace game {
namespace {

constexpr float kColumn = 180;
constexpr float kRowHeight = 473;

// The price rises by a fixed step with each restock counted. With a base of 100 and a step of 50,
// a count of 2 gives 200.
int64_t RefreshPrice(const RandomShopData& stock) {
    return Settings().refreshValue + Settings().refreshIncreaseValue * stock.refreshCount;
}

/// A single offer stands in the middle.
Vec2 PlaceOf(int column, int row, int inRow) {
    const float x = inRow == 1 ? 0 : column == 0 ? kColumn : -kColumn;
    return {x, -kRowHeight * static_cast<float>(row)};
}

} // namespace

DESCRIBE(UIWindowShopBuild) {
    FIELD(mTitleLabel);
    FIELD(mRefreshTimeLabel);
    FIELD(mRefreshPriceLabel);
    FIELD(mRefreshPriceSprite);
    FIELD(mRefreshButton);
    FIELD(mItems);
    FIELD(mItemRefrshFx);
    FIELD(mColumnMaxCount);
    OPERATION(OnSellItemRefreshClick);
}

void UIWindowShopBuild::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    const auto* shop = data.As<UIWindowShopBildData>();
    mBuildingId = shop ? shop->mBuildingId : 0;
    // An earlier showing may have left the button disabled by RenewStock.
    mRefreshButton->SetInteractable(true);
    Refresh();
}

// Callers must stop on null, as the window has then been closed.
const RandomShopData* UIWindowShopBuild::Stock() {
    const RandomShopData* stock = GetBuildingShopInfo(mBuildingId);
    if (!stock) Close();
    return stock;
}

void UIWindowShopBuild::Refresh() {
    const RandomShopData* stock = Stock();
    if (!stock) return;
    mShownRefreshTime = stock->refreshTime;
    for (const auto& effect : mItemRefrshFx) effect->SetActive(false);
    const BuildingWrappingData& shop = *WorldManager::Instance()->GetBuilding(mBuildingId);
    mTitleLabel->SetText(
        FilledText(TextId::BuildingWithLevel, TextTables::GetText(shop.mainTable()->stringName), shop.level()));
    mRefreshPriceLabel->SetText(UIUtils::GetCountComma(RefreshPrice(*stock)));
    if (const auto money = TableStore::GetNullableData<ItemTable>(Settings().refreshType))
        mRefreshPriceSprite->SetSprite(money->icon);

    // There are as many rows as items, which is more than enough: the row index i /
    // mColumnMaxCount stays below that for any column count from 1 up.
    std::vector<std::vector<UIItemShopBuild*>> rows(mItems.size());
    for (int i = 0; i < std::ssize(mItems); ++i) {
        UIItemShopBuild& item = *mItems[static_cast<size_t>(i)];
        // True for an item that has an offer to show. The index is tested first, so items beyond
        // the end of the list are hidden without reading past it.
        const bool isSold =
            i < std::ssize(stock->shopList) &&
            item.SetUI(
                stock->shopList[static_cast<size_t>(i)], [this](const RandomShopTable& offer) { OnBuyTem(offer); });
        item.Object().SetActive(isSold);
        // The row comes from the item's own index, but the column from how many are shown before
        // it. With two columns, if item 2 is hidden, item 3 is alone in row 1 and moves to the
        // middle.
        if (isSold) rows[static_cast<size_t>(i / mColumnMaxCount)].push_back(&item);
    }
    for (int row = 0; row < std::ssize(rows); ++row) {
        const auto& shown = rows[static_cast<size_t>(row)];
        for (int column = 0; column < std::ssize(shown); ++column) {
            shown[static_cast<size_t>(column)]->Object().SetPosition(
                PlaceOf(column, row, static_cast<int>(shown.size())));
        }
    }
    // The time left is never negative, so -1 forces ShowTimeLeft to write the label even if the
    // second is the same.
    mShownSecond = -1;
    ShowTimeLeft();
}

void UIWindowShopBuild::ShowTimeLeft() {
    const int64_t end = mShownRefreshTime + GetShopRefreshPeriod();
    const int64_t left = std::max<int64_t>(end - TimeManager::Now(), 0);
    // Called on each update, but the text is made again only when the second has changed.
    if (std::exchange(mShownSecond, left) == left) return;
    mRefreshTimeLabel->SetText(UIUtils::GetTimeString(left, TimeStringType::LongTimePattern3));
}

void UIWindowShopBuild::Update() {
    UIWindowCache::Update();
    const RandomShopData* stock = Stock();
    if (!stock) return;
    if (stock->refreshTime == mShownRefreshTime) return ShowTimeLeft();
    for (const auto& item : mItems) item->Object().SetActive(false); // What comes in their place is new to the player.
    Refresh();
}

void UIWindowShopBuild::OnBuyTem(const RandomShopTable& offer) {
    // If the goods don't suffice, the check shows its own dialog and no message is sent.
    if (!UIUtils::GoodsCheck(static_cast<GoodsType>(offer.buyType), offer.buyValue, WhenLacking::ShowDialog)) return;
    const auto onBought = [](const std::vector<RewardItem>& items) { UIUtils::ShowRewardPopup(items); };
    if (Send(BuildingShopBuyMsg{mBuildingId, offer.index, onBought})) Refresh();
}

void UIWindowShopBuild::OnSellItemRefreshClick() {
    const RandomShopData* stock = Stock();
    if (!stock) return;
    // This price is for the question only. RenewStock works it out again from the stock at the
    // time of the answer.
    const UICommonGoodsPopup::Amount price{static_cast<GoodsType>(Settings().refreshType),
                                           static_cast<int>(RefreshPrice(*stock))};
    UICommonGoodsPopup::Open(TextId::NewStock, TextId::NewStockOdds, {&price, 1}, [window = Ref(*this)](int answer) {
        if (window && answer == UICommonGoodsPopup::kConfirmed) window->RenewStock();
    });
}

/// A new day may have made it cheaper since the question.
void UIWindowShopBuild::RenewStock() {
    const RandomShopData* stock = IsClose() ? nullptr : Stock();
    if (!stock) return;
    if (!Send(BuildingShopSellItemRefrshMsg{Settings().refreshType, mBuildingId, RefreshPrice(*stock)})) return;
    mRefreshButton->SetInteractable(false);
    // Refresh switches the effects off and decides which items are shown, so it has to run before
    // the loop that lights an effect over each active item.
    Refresh();
    for (size_t i = 0; i < mItemRefrshFx.size(); ++i)
        mItemRefrshFx[i]->SetActive(i < mItems.size() && mItems[i]->Object().IsActive());
    // The button rests for the set delay, in real time, so that restocks can't be bought in quick
    // succession.
    CallLater(*this, Settings().refreshDelay, Time::Real, [this] { mRefreshButton->SetInteractable(true); });
}

} // namespace game
