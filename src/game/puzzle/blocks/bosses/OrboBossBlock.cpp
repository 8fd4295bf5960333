#include "engine/core/Describe.h"
#include "game/puzzle/blocks/bosses/PatrolBossBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

/// The crab: it walks to and fro, and after each step turns all blocks within its row's range into its clones.
class OrboBossBlock final : public PatrolBossBlock {
    COMPONENT(OrboBossBlock, PatrolBossBlock);

    Routine OnMoveCompleted() override {
        constexpr float kSecondsOfRest = 0.4f;
        co_await Seconds(kSecondsOfRest);
        PlayAnimation(BlockAnimType::Attack);
        co_await Seconds(mAttackDelay);
        for (const Ref<Tile> target : CollectChangeTiles()) CreateCloneTile(target);
    }

    TileList CollectChangeTiles() const {
        TileList tiles =
            KeepLooseBlocks(OverlapBlockCollector::Collect(Board(), GetPosition(), TileData().explodeRange));
        std::erase_if(tiles, [this](Ref<Tile> tile) {
            const BlockColor color = GetBlockColor(tile);
            return color != BlockColor::None && !Board().CurrentLevel().IsAvailableColor(color);
        });
        return tiles;
    }

    float mAttackDelay = 0.5f; ///< In seconds.
};

DESCRIBE(OrboBossBlock) {
    FIELD(mAttackDelay);
}

} // namespace game
