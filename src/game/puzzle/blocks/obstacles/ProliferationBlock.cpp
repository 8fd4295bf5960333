/*
 * Finds the pieces beside the goo that it could replace, by a circle search and then a filter, and
 * shows new goo sliding from its origin to the centre of its own cell.
 */
#include "game/puzzle/blocks/obstacles/ProliferationBlock.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/OverlapBlockCollector.h"

namespace game {
namespace {

constexpr float kReach = 1.25f * kTileRadius;
constexpr float kCreepSeconds = 0.35f;

bool IsEdible(const Tile& tile) {
    if (!tile.IsCenterLayer() || !tile.IsInCurrentPhase() || !tile.IsProliferationCheck()) return false;
    if (tile.HasFlag(TileFlags::Matching)) return false;
    // Colour matters for normal blocks alone: one whose colour the level doesn't offer is left,
    // while other kinds pass whatever their colour.
    return tile.GetBlockType() != BlockType::Normal ||
           tile.Board().CurrentLevel().IsAvailableColor(tile.TileData().color);
}

} // namespace

DESCRIBE(ProliferationBlock) {
    FIELD(mBlob);
    FIELD(mMeal);
}

void ProliferationBlock::Create(PuzzleBoard& board, const TileBirth& birth) {
    // Centres the blob again, since a reused piece may have been removed in the middle of a creep.
    mBlob->SetPosition({});
    ObstacleBlock::Create(board, birth);
}

TileList ProliferationBlock::ProliferationNeighborTiles() const {
    TileList tiles = OverlapBlockCollector::GetOverlapCircleTiles(GetPosition(), kReach);
    std::erase_if(tiles, [this](Ref<Tile> tile) {
        // A block that is rising past may touch the goo while it is nearer to another cell.
        return !IsEdible(*tile) || Distance(Board().Grid().NearestCell(tile->GetPosition())) != 1;
    });
    return tiles;
}

void ProliferationBlock::CreepFrom(Vec2 origin, const BlockData& meal) {
    mMeal->SetSprite(ResourcesManager::GetBlockSprite(meal.icon));
    // The start is a place in the world but the tween's goal is local, so the blob comes to rest
    // on its own cell.
    mBlob->SetWorldPosition(origin);
    TweenMove(*mBlob, {}, kCreepSeconds);
    PlayAnimation(BlockAnimType::Spawn);
}

} // namespace game
