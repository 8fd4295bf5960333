#pragma once

#include "game/tables/rows/StageRows.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

using PlayStageCallback = std::function<void(StageModeType mode, int16_t stageId)>;

enum class StarCollectionTab { All, Incomplete };

/// Lists the cleared stages with their stars, so that the player can play one again.
class UIWindowStarCollection : public UIBaseWindow {
    COMPONENT(UIWindowStarCollection, UIBaseWindow);

public:
    /// Call it after the opening: it fills the lists. The callback hears which stage the player has chosen.
    void SetChangeStageSceneEvent(PlayStageCallback callback, StarCollectionTab tab);
};

} // namespace game
