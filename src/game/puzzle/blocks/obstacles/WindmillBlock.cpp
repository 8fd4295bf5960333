#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// The windmill: one firm box that the blocks stream round. Its sails are only a picture, since solid ones would never
/// let the board rest. They stand still whenever the blocks are stopped.
class WindmillBlock final : public ObstacleBlock {
    COMPONENT(WindmillBlock, ObstacleBlock);

public:
    void SetEnableSimulated(bool simulate) override {
        if (Animator* sails = GetAnimator()) sails->SetEnabled(simulate);
    }

    void SetHoldSimulate(bool hold) override {
        if (!HasFlag(TileFlags::Freezen)) SetEnableSimulated(!hold);
    }

private:
    void SetRigidBody() override { SetEnableSimulated(true); }
};

DESCRIBE(WindmillBlock) {}

} // namespace game
