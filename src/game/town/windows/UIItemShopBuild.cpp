/*
 * Fills one offer's card from the tables. The offer's index leads to a shop row, whose typeItem
 * and buyType lead to the item sold and the item paid with. A tap hands that shop row to the
 * callback.
 */
#include "game/town/windows/UIItemShopBuild.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/protocol/PlayerRecords.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"

namespace game {

DESCRIBE(UIItemShopBuild) {
    FIELD(mIcon);
    FIELD(mCountLabel);
    FIELD(mPeriodGroup);
    FIELD(mPeriodLabel);
    FIELD(mPriceLabel);
    FIELD(mPriceIcon);
    FIELD(mPriceGroup);
    FIELD(mSoldOutGroup);
    OPERATION(OnClickButton);
}

bool UIItemShopBuild::SetUI(const RandomShopSellItemData& offer, OnClick onClick) {
    mTable = TableStore::GetNullableData<RandomShopTable>(offer.index);
    mOnClick = std::move(onClick);
    const auto item = mTable ? TableStore::GetNullableData<ItemTable>(mTable->typeItem) : nullptr;
    const auto money = mTable ? TableStore::GetNullableData<ItemTable>(mTable->buyType) : nullptr;
    // Both rows are read below, so one missing row hides the whole card. A card that was hidden
    // for an earlier offer comes back here.
    Object().SetActive(item && money);
    if (!item || !money) return false;

    mIcon->SetSprite(item->icon);
    mCountLabel->SetText(UIUtils::GetCountForX(mTable->valueItem));
    mPeriodGroup->SetActive(item->limitType == 1);
    mPeriodLabel->SetText(UIUtils::GetRemainTime(item->limitTime, false));
    mPriceLabel->SetText(UIUtils::GetCountComma(mTable->buyValue));
    mPriceIcon->SetSprite(money->icon);
    // One purchase uses the offer up: a buyCount of 0 shows the price, 1 or more shows the
    // sold-out group.
    mPriceGroup->SetActive(offer.buyCount < 1);
    mSoldOutGroup->SetActive(offer.buyCount > 0);
    return true;
}

void UIItemShopBuild::OnClickButton() {
    if (mTable) mOnClick(*mTable);
}

} // namespace game
