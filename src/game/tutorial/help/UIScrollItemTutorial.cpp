/*
 * Fills one entry of the help list and reports clicks on it. SetInfo keeps both indices, because
 * OnClick compares them later; an item whose selection has changed must therefore be filled again,
 * or it would judge clicks by the old selection.
 */
#include "game/tutorial/help/UIScrollItemTutorial.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/tables/rows/StoryRows.h"

namespace game {

DESCRIBE(UIScrollItemTutorial) {
    FIELD(mOnObject);
    FIELD(mIcons);
    OPERATION(OnClick);
}

void UIScrollItemTutorial::SetInfo(int index, int selectIndex, const TutorialTable& row,
                                   std::function<void(int)> clickAction) {
    mIndex = index;
    mSelectIndex = selectIndex;
    mClickAction = std::move(clickAction);
    mIcons->SetSprite(row.iconimg);
    mOnObject->SetActive(index == selectIndex);
}

void UIScrollItemTutorial::OnClick() {
    // The action fills this item anew, so a copy of it runs.
    if (const auto action = mClickAction; action && mIndex != mSelectIndex) action(mIndex);
}

} // namespace game
