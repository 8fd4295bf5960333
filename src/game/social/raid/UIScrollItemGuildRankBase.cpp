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

void UIScrollItemGuildRankBase::SetRow(int64_t id, int rank, int point, bool isMine, OnDetail onDetail) {
    mId = id;
    mOnDetail = std::move(onDetail);
    mRankHelper->SetRank(rank);
    mPointLabel->SetText(UIUtils::GetCountComma(point));
    mMyObj->SetActive(isMine);
}

void UIScrollItemGuildRankBase::OnClickDetail() {
    if (mOnDetail) mOnDetail(mId);
}

} // namespace game
