/*
 * Draws one badge cell, marks it if it is the present badge, and reports a tap with the badge
 * number through the callback from SetInfo.
 */
#include "game/social/guild/found/UIScrollItemGuildBadge.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/social/guild/UIGuildSummary.h"

namespace game {

DESCRIBE(UIScrollItemGuildBadge) {
    FIELD(mBadge);
    FIELD(mSelectEquiped);
    OPERATION(OnSelected);
}

void UIScrollItemGuildBadge::SetInfo(int badge, bool isPresent, std::function<void(int)> clickCallBack) {
    mIndex = badge;
    mClickCallBack = std::move(clickCallBack);
    UIGuildSummary::ShowBadge(*mBadge, badge);
    mSelectEquiped->SetActive(isPresent);
}

void UIScrollItemGuildBadge::OnSelected() {
    // A cell that hasn't been filled has no callback to run.
    if (mClickCallBack) mClickCallBack(mIndex);
}

} // namespace game
