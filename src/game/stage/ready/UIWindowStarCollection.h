#pragma once

#include "game/stage/ready/UIScrollItemStarCollect.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class ToggleGroup;
}

namespace game {

class UIListView;

enum class StarCollectionTab { All, Incomplete };

/// Lists the cleared stages with their stars, so that the player can play one again.
class UIWindowStarCollection : public UIBasePopup {
    COMPONENT(UIWindowStarCollection, UIBasePopup);

public:
    /// Call it after the opening: it fills the lists. The callback hears which stage the player has chosen.
    void SetChangeStageSceneEvent(const PlayStageCallback& callback, StarCollectionTab tab);

private:
    Link<ToggleGroup> mTabs;
    std::vector<Link<UIListView>> mListViewArray; ///< By tab.
    Link<SceneObject> mAllClearGroupObject;
};

} // namespace game
