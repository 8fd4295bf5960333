#pragma once

#include "engine/core/Clock.h"
#include "game/assets/pools/ObjectPool.h"

namespace game {

class Tile;
class UIGoalElement;

/// The layer in which the icons of collected blocks fly to their goals.
class UIGoalPanel final : public Component {
    COMPONENT(UIGoalPanel, Component);

public:
    /// For each stage: the icons that are still in the air go.
    void Initialize();
    /// False if the goal wants no more icons.
    bool AttachGoalElement(const Tile& tile, UIGoalElement& goal);

private:
    void PlayArrival();

    Link<ObjectPool> mObjectPool;
    int mNote = 0; ///< Of the next icon, if it lands before `mRunEnds`.
    Deadline mRunEnds;
    int64_t mLastArrival = -1; ///< `Clock::Frame`
};

} // namespace game
