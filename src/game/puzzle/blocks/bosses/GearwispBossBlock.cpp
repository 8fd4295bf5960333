#include "engine/core/Describe.h"
#include "game/puzzle/blocks/bosses/CenterBossBlock.h"

namespace game {

/// The robot: it winds itself up, and then stamps the nearest colour blocks into its clones.
class GearwispBossBlock final : public CenterBossBlock {
    COMPONENT(GearwispBossBlock, CenterBossBlock);

public:
    GearwispBossBlock() { mIsCollectTilesShuffle = false; }

private:
    void OnAttack() override { Act(OnChangin()); }

    Routine OnChangin() {
        const TileList targets = CollectGenerateTiles();
        if (targets.empty()) co_return;
        PlayAnimation(BlockAnimType::Attack);
        co_await Seconds(mAttackDelay);
        ChangeTiles(targets);
    }

    float mAttackDelay = 0.5f; ///< In seconds.
};

DESCRIBE(GearwispBossBlock) {
    FIELD(mAttackDelay);
}

} // namespace game
