#pragma once

#include "engine/ui/Grid.h"
#include "game/frame/Game.h"

namespace game {

/// Shrinks and moves its object until the widgets below that fit into those of another. It never enlarges.
class UIAdjustSize : public Component {
    COMPONENT(UIAdjustSize, Component); // Fields: mObjTargetSize, mTable. Operations: Refresh.

public:
    void Refresh();

private:
    Link<SceneObject> mObjTargetSize;
    Link<Grid> mTable; ///< Is laid out first.
};

} // namespace game
