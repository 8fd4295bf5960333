/*
 * On attack it gathers its candidates, shuffles them unless the nearest are wanted, and hands them
 * to `Generate`; the animation plays only if a clone was made.
 */
#include "game/puzzle/blocks/bosses/CenterBossBlock.h"

#include "engine/core/Describe.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/PuzzleBoard.h"

namespace game {

DESCRIBE(CenterBossBlock) {
    FIELD(mIsCollectTilesShuffle);
}

void CenterBossBlock::OnAttack() {
    if (ChangeTiles(CollectGenerateTiles())) PlayAnimation(BlockAnimType::Attack);
}

TileList CenterBossBlock::CollectGenerateTiles() const {
    TileList targets = IsCloneConcrete() ? CollectGenerateTilesForConcrete() : CollectGenerateTilesForMoveable();
    // The collectors sort by distance, so a shuffle must come after them and gives up that order.
    if (mIsCollectTilesShuffle) ShuffleRandom(targets, Board().Dice());
    return targets;
}

bool CenterBossBlock::ChangeTiles(const TileList& targets) {
    return Generate(targets, [this](Ref<Tile> target) { return CreateCloneTile(target); });
}

} // namespace game
