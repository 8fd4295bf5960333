/*
 * Shows one offer and handles the taps on it. SetInfo stores the callbacks and calls Show, which
 * first settles the row and the kind of button; the parts drawn after that and later taps go by
 * those two members. Update acts only during a pause and calls Show again when it is over. A tap
 * on the price hands the offer to the owner's callback or, if it is sold out, opens a dialog
 * through which the owner may be asked to renew its offers.
 */
#include "game/shop/items/UIShopItemBase.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/frame/ObjectExtensions.h"
#include "game/save/CachingManager.h"
#include "game/shop/items/UIShopPriceButton.h"
#include "game/shop/packages/UIPackageItemExplainPopup.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

// None stands for an offer without a limit, for which ShowLimit hides the label and stops.
std::optional<TextId> LimitText(LimitDayType type) {
    switch (type) {
    case LimitDayType::Once: return TextId::LimitOnce;
    case LimitDayType::Day: return TextId::LimitDaily;
    case LimitDayType::Week: return TextId::LimitWeekly;
    case LimitDayType::Month: return TextId::LimitMonthly;
    default: return std::nullopt;
    }
}

} // namespace

DESCRIBE(UIShopItemBase) {
    FIELD(mPriceButton);
    FIELD(mLimitTime).Optional();
    FIELD(mPromitionGroups);
    FIELD(mCountPerLabels);
    FIELD(mBuySprite).Optional();
    FIELD(mName).Optional();
    FIELD(mDecription).Optional();
    FIELD(mCount).Optional();
    FIELD(mBonus).Optional();
    FIELD(mHeartFx).Optional();
    FIELD(mDiaFx).Optional();
    FIELD(mGoldFx).Optional();
    FIELD(mCashBackground).Optional();
    FIELD(mItemExplain).Optional();
    FIELD(mPackageSlots);
    OPERATION(OnPriceButtonClick);
    OPERATION(OnDeatilClick);
}

// Both callbacks are replaced on each call. Leaving out `onRenewed` clears an earlier one, which
// is why it is tested before it is run.
void UIShopItemBase::SetInfo(const RowRef<ShopTable>& offer, ClickCallback onClick, std::function<void()> onRenewed) {
    mPerchaseCallBack = std::move(onClick);
    mTabItemRefrshCallBack = std::move(onRenewed);
    Show(offer);
}

// The parts are filled from mTable, since the successor may have taken over. Update passes mTable
// itself, so `offer` may change with the first assignment and must not be read as the old row
// after it.
void UIShopItemBase::Show(const RowRef<ShopTable>& offer) {
    mTable = OfferOrSuccessor(offer);
    mPriceButtonType = ButtonTypeOf(*mTable);
    mPriceButton->Show(*mTable, mPriceButtonType);
    ShowLimit(*mTable);
    ShowPromotion(*mTable);
    ShowGoods(*mTable);
    ShowPackageContents(*mTable);
}

void UIShopItemBase::Update() {
    if (mPriceButtonType != ShopButtonType::COOLTIME) return;
    const int64_t seconds = SecondsOfCooltime(*mTable);
    // Called on every update, but the button rewrites its text only when the number of seconds
    // changes. At 0 the whole offer is shown anew, which takes it out of COOLTIME or moves on to
    // its successor.
    if (seconds > 0) mPriceButton->SetCooltimeTimer(seconds);
    else Show(mTable);
}

void UIShopItemBase::ShowGoods(const ShopTable& offer) {
    SetSprite(mBuySprite, offer.shopIcon);
    // The template may lack this label; the test also saves looking up the text.
    if (mName) mName->SetText(TextTables::GetText(offer.name));
    if (mDecription) mDecription->SetText(TextTables::GetText(offer.desc));
    SetText(mCount, UIUtils::GetCountComma(offer.itemCount));
    SetText(mBonus, "+" + UIUtils::GetCountComma(offer.bonus));
    // The text is set in either case, so a bonus of 0 would read "+0" if it weren't hidden here.
    SetActiveSelf(mBonus, offer.bonus > 0);
    SetActiveSelf(mHeartFx, Sells(offer, GoodsType::Heart));
    SetActiveSelf(mDiaFx, Sells(offer, GoodsType::Diamond));
    SetActiveSelf(mGoldFx, Sells(offer, GoodsType::Gold));
    SetActiveSelf(mCashBackground, MoneyOf(offer) == GoodsType::Cash);
}

void UIShopItemBase::ShowPackageContents(const ShopTable& offer) {
    SetSprite(mItemExplain, TableStore::GetData<PackageTable>(offer.itemId)->shopImg);
    const std::vector<RewardItem> contents = ContentsOfPackage(offer.itemId);
    // Slots without an entry are hidden, and entries beyond the last slot aren't shown. With 4
    // slots and 2 entries, slots 2 and 3 go dark and are skipped before anything is read from the
    // contents.
    for (size_t place = 0; place < mPackageSlots.size(); ++place) {
        SceneObject& slot = *mPackageSlots[place];
        slot.SetActive(place < contents.size());
        if (place >= contents.size()) continue;
        // The slot's parts are found by name among its direct children, so a template must keep
        // the names "icon" and "count" there.
        slot.FindChild("icon", Depth::Children)->Get<Picture>().SetSprite(IconOfItem(contents[place].itemId));
        slot.FindChild("count", Depth::Children)
            ->Get<Label>()
            .SetText(UIUtils::GetCountComma(contents[place].quantity));
    }
}

void UIShopItemBase::ShowLimit(const ShopTable& offer) {
    const std::optional<TextId> format = LimitText(offer.limitType);
    SetActiveSelf(mLimitTime, format.has_value());
    if (!format) return;
    // A limit of 3 with 1 used leaves 2. More uses than the limit allows, such as 4 of 3, show as
    // 0 and not as -1.
    const int left = std::max(offer.limitCount - CachingManager::Instance()->GetLimitUseCount(offer.index), 0);
    SetText(mLimitTime, FilledText(*format, left, offer.limitCount));
}

void UIShopItemBase::ShowPromotion(const ShopTable& offer) {
    // The type counts from 1 and the groups from 0, so type 2 shows the group at index 1, and type
    // 0 gives -1, which matches none.
    ShowOnly(mPromitionGroups, offer.promotionType - 1);
    for (const Link<Label>& label : mCountPerLabels) label->SetText(std::to_string(offer.promotionValue));
}

// Goes by the type from the last Show, so that a tap does what the button displays. During a pause
// it does nothing.
void UIShopItemBase::OnPriceButtonClick() {
    if (!mTable || mPriceButtonType == ShopButtonType::COOLTIME) return;
    if (mPriceButtonType == ShopButtonType::SOLD_OUT) return OpenSoldOutDialog();
    // Copies, since a purchase fills this view anew.
    const RowRef<ShopTable> offer = mTable;
    if (const ClickCallback onClick = mPerchaseCallBack) onClick(offer);
}

void UIShopItemBase::OpenSoldOutDialog() const {
    // The stored type may be out of date when the player taps, so the clock and the limit are both
    // asked again. If either says that the offer is back, the dialog announces the renewal instead
    // of a waiting time.
    const std::optional<int64_t> seconds = SecondsUntilRenewal(*mTable);
    // Past midnight the clock counts to the next renewal already, while this view still shows the last period.
    if ((seconds && *seconds < 1) || ButtonTypeOf(*mTable) != ShopButtonType::SOLD_OUT) {
        // Takes a copy of the callback and not the view, which may be refilled or gone when the
        // dialog is answered.
        const auto refresh = [onRenewed = mTabItemRefrshCallBack](DialogButtonClickType) {
            if (onRenewed) onRenewed();
        };
        UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::OffersRenewed, refresh);
        return;
    }
    std::string words(TextTables::GetText(TextId::SoldOut));
    // An offer that never renews has no seconds, and its dialog says only that it is sold out.
    if (seconds) words += "\n" + FilledText(TextId::BackIn, UIUtils::GetRemainTime(*seconds, false));
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, words);
}

// Reads the row on display, so after a successor has taken over, the popup lists that one's
// package.
void UIShopItemBase::OnDeatilClick() {
    if (!mTable) return;
    auto* popup = UIManager::Instance()->OpenModalWindow<UIPackageItemExplainPopup>();
    if (popup) popup->SetPackageIndex(mTable->itemId);
}

} // namespace game
