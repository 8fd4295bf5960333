/*
 * Shows one gift and keeps its reward waiting until the popup closes, when it flies off from the
 * icon.
 */
#include "game/town/windows/UIRewardVessels.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIRewardVessels) {
    FIELD(mIcon);
    FIELD(mDesc);
}

void UIRewardVessels::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* gift = data.As<Data>();
    const RowRef<ItemTable> item = TableStore::GetNullableData<ItemTable>(gift ? gift->itemId : 0);
    // Drops what an earlier gift left, or the Close for an unknown item would send that old reward
    // flying.
    mWaiting.reset();
    if (!item) return Close();
    mWaiting.emplace(gift->itemId, gift->quantity);
    mIcon->SetSprite(item->icon);
    mDesc->SetText(
        FilledText(TextId::ItemReceived, TextTables::GetText(item->name), UIUtils::GetCountComma(gift->quantity)));
}

void UIRewardVessels::Close() {
    // Asked before the base class closes the popup, so that closing it again doesn't launch the
    // reward twice.
    if (mWaiting && !IsClose()) mWaiting->FlyFrom(mIcon->Object().WorldPosition());
    UIBasePopup::Close();
}

} // namespace game
