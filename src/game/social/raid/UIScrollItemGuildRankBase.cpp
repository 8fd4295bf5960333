/*
 * Fills what the guild and player rankings have in common: rank, points, the mark for one's own
 * row and the action of a tap.
 */
#include "game/social/raid/UIScrollItemGuildRankBase.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/social/raid/UIRankHelper.h"
#include "game/ui/util/CountTexts.h"

namespace game {

DESCRIBE(UIScrollItemGuildRankBase) {
    FIELD(mRankHelper);
    FIELD(mPointLabel);
    FIELD(mMyObj);
    OPERATION(OnClickDetail);
}

void UIScrollItemGuildRankBase::SetRow(int rank, int point, bool isMine, OnDetail onDetail) {
    mOnDetail = std::move(onDetail);
    mRankHelper->SetRank(rank);
    mPointLabel->SetText(UIUtils::GetCountComma(point));
    mMyObj->SetActive(isMine);
}

void UIScrollItemGuildRankBase::OnClickDetail() {
    // A row may be given no action, and calling an empty `std::function` would throw.
    if (mOnDetail) mOnDetail();
}

} // namespace game
