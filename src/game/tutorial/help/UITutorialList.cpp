/*
 * Links the list of lesson icons to the page shown with it. SetInfo copies the lessons and fills
 * the list; a click on an item comes back through OnSelectedItem, which changes mSelectedCount,
 * shows that page and refreshes the items.
 */
#include "game/tutorial/help/UITutorialList.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/help/HelpPage.h"
#include "game/tutorial/help/UIScrollItemTutorial.h"
#include "game/ui/list/UIListView.h"

namespace game {
namespace {

// A lesson names no page itself: the dialogue of its first step is the page's index. Null if the
// lesson has no step, or if either row is missing.
RowRef<TutorialPageTable> PageOf(const TutorialTable& lesson) {
    const auto step = lesson.step.empty() ? nullptr : TableStore::GetNullableData<TutorialStepTable>(lesson.step[0]);
    return step ? TableStore::GetNullableData<TutorialPageTable>(step->dialogue) : nullptr;
}

} // namespace

DESCRIBE(UITutorialList) {
    FIELD(mPage);
    FIELD(mScroll);
}

void UITutorialList::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const RowList<TutorialTable>* lessons = GameTableManager::Instance()->GetStageStartTutorials();
    mTutorials = lessons ? *lessons : RowList<TutorialTable>();
    mSelectedCount = 0;
    mScroll->OnUpdateItem = [this](int index, SceneObject& item) { OnScrollUpdateItem(index, item); };
    mScroll->Init(static_cast<int>(mTutorials.size()));
    ShowSelectedPage();
}

void UITutorialList::OnScrollUpdateItem(int index, SceneObject& item) {
    const TutorialTable& lesson = *mTutorials[static_cast<size_t>(index)];
    item.Get<UIScrollItemTutorial>().SetInfo(index, mSelectedCount, lesson, [this](int to) { OnSelectedItem(to); });
}

void UITutorialList::OnSelectedItem(int index) {
    // This must precede the refresh, as the items are filled with mSelectedCount and mark
    // themselves by it.
    mSelectedCount = index;
    ShowSelectedPage();
    mScroll->Refresh(KeepInBounds::Yes);
}

void UITutorialList::ShowSelectedPage() {
    // Without lessons, index 0 is already out of range, and the page is left as it is.
    if (mSelectedCount < 0 || mSelectedCount >= std::ssize(mTutorials)) return;
    if (const auto page = PageOf(*mTutorials[static_cast<size_t>(mSelectedCount)])) mPage->Show(*page);
}

} // namespace game
