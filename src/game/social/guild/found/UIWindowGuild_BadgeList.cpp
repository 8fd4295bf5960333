/*
 * Lists the badges from the table and hands the chosen one to the callback that the opener
 * supplied, then closes. SetInfo copies and sorts the rows, and the list's cell callback reads
 * them by position.
 */
#include "game/social/guild/found/UIWindowGuild_BadgeList.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/guild/found/UIScrollItemGuildBadge.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/GuildRows.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIWindowGuild_BadgeList) {
    FIELD(mInvenList);
}

void UIWindowGuild_BadgeList::OnCreated() {
    UIBasePopup::OnCreated();
    mInvenList->OnUpdateItem = [this](int index, SceneObject& cell) {
        // The position in the list differs from the badge number after sorting, so the number is
        // taken from the row.
        const int badge = mTableList[index]->index;
        cell.Get<UIScrollItemGuildBadge>().SetInfo(badge, badge == mData.badge,
                                                   [this](int chosen) { OnSelect(chosen); });
    };
    mInvenList->Init(0);
}

void UIWindowGuild_BadgeList::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* asked = data.As<Data>();
    // Without the expected data there is nobody to tell about a choice.
    if (!asked) return Close();
    mData = *asked;
    mTableList.assign(TableStore::Rows<GuildBadgeTable>().begin(), TableStore::Rows<GuildBadgeTable>().end());
    // Highest sort value first, with ties in table order: values 1, 3, 3 become 3, 3, 1.
    std::ranges::stable_sort(mTableList, std::greater(), [](const auto& badge) { return badge->sort; });
    mInvenList->SetItemCount(static_cast<int>(mTableList.size()), Refill::Now);
    mInvenList->Reset();
}

void UIWindowGuild_BadgeList::OnSelect(int badge) {
    if (mData.onSelect) mData.onSelect(badge);
    Close();
}

} // namespace game
