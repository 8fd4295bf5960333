#pragma once

#include "game/tables/RowRef.h"
#include "game/ui/windows/UIBasePopup.h"

namespace game {

class HelpPage;
class UIListView;
struct TutorialTable;

/// The help of the pause popup: an icon for each page, in the order of the stages, and the chosen page above them.
class UITutorialList : public UIBasePopup {
    COMPONENT(UITutorialList, UIBasePopup);

public:
    void SetInfo(const IUIInfoData& data) override;
    void OnSelectedItem(int index);

private:
    void OnScrollUpdateItem(int index, SceneObject& item);
    void ShowSelectedPage();

    Link<HelpPage> mPage;
    Link<UIListView> mScroll;

    RowList<TutorialTable> mTutorials;
    int mSelectedCount = 0; ///< The index of the selected entry.
};

} // namespace game
