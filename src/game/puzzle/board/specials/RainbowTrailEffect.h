#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"

namespace game {

/// One ribbon of a rainbow. It closes in on its block, ever more slowly, and then goes back to its pool.
class RainbowTrailEffect final : public Component {
    COMPONENT(RainbowTrailEffect, Component);

public:
    void Move(Tile& tile);
    /// Without a tile, or once that is gone, it flies on to where it last saw one.
    void SetDestTile(Tile* tile);
    void OnSelfKillPool();

private:
    void LateUpdate() override;

    bool mIsMovement = false;
    float mElapseTime = 0;
    Vec2 mDestPosition;
    Ref<Tile> mDestTile;
};

} // namespace game
