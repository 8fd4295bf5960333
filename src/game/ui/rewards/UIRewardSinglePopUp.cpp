/*
 * Shows the first reward of the record it is opened with, as an item or as a costume, with
 * optional lines for a message and the mailbox. SetInfo fills the view and registers the quantity
 * as waiting, so that the top bar leaves it out for now. Close lets it fly, closes the window and
 * runs the record's callback last.
 */
#include "game/ui/rewards/UIRewardSinglePopUp.h"

#include "engine/core/Describe.h"
#include "engine/ui/Grid.h"
#include "game/frame/ObjectExtensions.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

// An empty text hides the label instead of leaving a blank line.
void ShowLine(Ref<Label> label, std::string_view words) {
    SetText(label, words);
    SetActiveSelf(label, !words.empty());
}

// A costume's own icon is preferred; without a costume row for the base id, the item's icon has to
// do.
std::string_view PictureOfLook(const ItemTable& look) {
    const RowRef<VeriRodCostumeTable> costume = TableStore::GetNullableData<VeriRodCostumeTable>(look.baseId);
    return costume ? costume->resourceIcon : look.icon;
}

} // namespace

DESCRIBE(UIRewardSinglePopUp) {
    FIELD(mItemIcon);
    FIELD(mPimIcon);
    FIELD(mDesc);
    FIELD(mReplaceText);
    FIELD(mDescTable);
    FIELD(mLabelMsg);
    FIELD(mLabelMailBox);
}

void UIRewardSinglePopUp::SetInfo(const IUIInfoData& data) {
    const UIRewardPopUpData nothing;
    const UIRewardPopUpData& record = data.As<UIRewardPopUpData>() ? *data.As<UIRewardPopUpData>() : nothing;
    // Without a record or rewards, a default reward keeps the code below free of special cases.
    const RewardItem reward = record.mRewards.empty() ? RewardItem() : record.mRewards.front();
    ShowReward(reward);
    const bool comesByMail = reward.byMail || !record.mMailbox.empty();
    // With a quantity of 0 nothing is held back from the top bar, and FlyFrom returns at once.
    mWaiting.emplace(reward.itemId, comesByMail ? 0 : reward.quantity);
    ShowLine(mLabelMsg, record.mStringKey >= 1 ? TextTables::GetText(record.mStringKey) : "");
    ShowLine(mLabelMailBox, record.mMailbox);
    // The lines have their words and visibility by now, so the grid is laid out with the final
    // ones.
    mDescTable->Reposition();
    UIBasePopup::SetInfo(data);
}

void UIRewardSinglePopUp::ShowReward(const RewardItem& item) {
    const RowRef<ItemTable> row = TableStore::GetNullableData<ItemTable>(item.itemId);
    const bool isLook = UIUtils::GetItemType(item.itemId) == ItemType::COSTUME;
    SetActiveSelf(mPimIcon, isLook);
    // An item that isn't in the table shows neither picture, and its description line is hidden.
    SetActiveSelf(mItemIcon, row && !isLook);
    SetActiveSelf(mReplaceText, item.replaced == 1);
    if (isLook) {
        // The row isn't checked here, so an id of type COSTUME must have one in the item table.
        SetSprite(mPimIcon, PictureOfLook(*row));
        ShowLine(mDesc, TextTables::GetText(row->name));
    } else {
        SetSprite(mItemIcon, row ? row->icon : "");
        ShowLine(mDesc, row ? UIUtils::GetQuantityForX(row->name, item.quantity) : "");
    }
}

void UIRewardSinglePopUp::Close() {
    const auto* shown = GetInfoData().As<UIRewardPopUpData>();
    // A copy, since the closing may open this window again with another record.
    const auto onClosed = shown && !IsClose() ? shown->mCloseCallback : nullptr;
    // This has to come before the base class closes the window, after which IsClose would hold it
    // back.
    if (mWaiting && !IsClose()) mWaiting->FlyFrom(mItemIcon->Object().WorldPosition());
    UIBasePopup::Close();
    if (onClosed) onClosed();
}

} // namespace game
