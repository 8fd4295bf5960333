/*
 * Hangs small, lifeless copies of a block's prefab over the cells of a spawner.
 * `CreateIconObjects` takes an icon from the tile pools for each open cell, places it and calls
 * `Initialize`, which loads the prefab and copies it under the anchor. `MakePicture` then settles
 * the copy's looks and strips the parts that would let it act as a tile.
 */
#include "game/puzzle/board/spare/TileSpawnerIcon.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/physics/Body.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/SceneObject.h"
#include "game/packages/ResourceUtils.h"
#include "game/packages/ResourcesManager.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"
#include "game/tables/lookups/BlockTables.h"

#include <set>

namespace game {
namespace {

// Added to each renderer's own order, so the layers within a copy keep their order among
// themselves.
constexpr int kLift = 60;

template <class T> void RemoveAll(const SceneObject& object) {
    for (Component* part : object.FindAllBelow<T>(Inactive::Include)) part->Destroy();
}

void MakePicture(const SceneObject& copy, const BlockData& block) {
    // A block chooses some of its looks only when it is drawn.
    if (Component* tile = copy.Find<Tile>()) tile->BeforeDraw();
    copy.ForEachBelow<Renderer>(Inactive::Include,
                                [](Renderer& picture) { picture.SetOrder(picture.Order() + kLift); });
    auto* animator = copy.FindBelow<Animator>(Inactive::Skip);
    // Only a look above 0 is applied; otherwise the animator is left as it is.
    if (const int look = GetTransitionAnimStep(block, 1); animator && look > 0) {
        animator->SetInteger("TransitionStep", look);
        animator->Play(fmt::format("step{}", look), 1);
    }
    if (auto* shield = copy.FindBelow<TileTextRenderer>(Inactive::Include)) shield->Object().SetActive(false);
    // The tile part goes only now, because `BeforeDraw` above needs it. Inactive objects are
    // searched too, so parts that are switched off don't stay behind.
    RemoveAll<Tile>(copy);
    RemoveAll<Collider>(copy);
    RemoveAll<Body>(copy);
}

} // namespace

DESCRIBE(TileSpawnerIcon) {
    FIELD(mIconAnchor);
}

void TileSpawnerIcon::Initialize(int blockID) {
    // The old copy goes before the lookups, so a block that can't be found leaves the icon empty
    // instead of showing the last block.
    mIconAnchor->DestroyChildren();
    const RowRef<BlockData> block = BlockTables::GetBlockData(blockID);
    if (!block) return;
    const Asset<Prefab> prefab =
        ResourcesManager::LoadBundle<Prefab>(fmt::format("{}/{}.prefab", ResourceUtils::TILE_PREFABS, block->resource));
    if (const SceneObject* copy = SceneObjectFactory::CreateObejct(prefab, *mIconAnchor)) MakePicture(*copy, *block);
}

void CreateIconObjects(const PuzzleBoard& board, const AssignmentLevelSpawner& spawner) {
    constexpr Vec2 kAboveCell{0, 0.82f * kCellSize};
    const PuzzleTileGrid& grid = board.Grid();
    const std::vector<int>* cells = board.CurrentLevel().spawnerGroups.Find(spawner.groupID);
    if (!cells) return;

    // The set drops repeated cells, which would otherwise get two icons on top of each other.
    for (const int index : std::set(cells->begin(), cells->end())) {
        if (board.CurrentLevel().IsHole(index)) continue;
        SceneObject* icon = grid.GetTilePools().GetPoolOrAddObject("puzzle_spawner_icon");
        // All icons come from the same pool entry, so the first failure ends the loop.
        if (!icon) return;
        icon->SetWorldPosition(grid.GetTilePos(grid.CellOf(index)) + kAboveCell);
        icon->Get<TileSpawnerIcon>().Initialize(spawner.blockID);
    }
}

} // namespace game
