/*
 * Plans a rail when the level has loaded, and lays it piece by piece as rail items are collected.
 * The load event fills one queue; each item then takes the front entry, removes its outline and
 * whatever lies in that cell's lower layer, creates the rail and tells the board. Planning needs
 * the level's pieces in place, because it looks in the grid for trains and for tiles that already
 * stand.
 */
#include "engine/render/SpriteRenderer.h"
#include "game/assets/SoundManager.h"
#include "game/assets/pools/PooledObject.h"
#include "game/puzzle/blocks/trains/RailShape.h"
#include "game/puzzle/blocks/trains/TrainBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

#include <deque>

namespace game {
namespace {

constexpr int kRailSound = 10312;

/// A rail that a sleeper is yet to lay.
struct RailWay {
    Cell cell;
    int id = 0;
    int group = 0;
    // Null where a tile already stood in the lower layer, or where the pool gave no object.
    Ref<SceneObject> outline; ///< Shows where it will lie.
};

/// Lays one rail for each sleeper that breaks, in the order in which the train will need them. Only the first of the
/// level's rails that has pieces is ever laid.
class TrainRailSpawner final : public DynamicBlockSpawner {
public:
    TrainRailSpawner(PuzzleBoard& board, const TrainRailLevelSpawner& record) : DynamicBlockSpawner(board, record) {
        board.Events().Add<LevelLoadedEvent, &TrainRailSpawner::OnLevelWasLoad>(*this);
        board.Events().Add<TrainRailItemCollect, &TrainRailSpawner::OnRailItemCollected>(*this);
    }

    bool IsAvailable() const override {
        return !mDynamicRails.empty() && !mBoard.IsStageEnd() && !mBoard.CurrentlyAwarding();
    }

private:
    void OnLevelWasLoad(const Level* level) {
        for (const auto& [group, cells] : level->trainRailGroups) {
            // Checked before each group, not each cell: if the first group yields nothing and the
            // second three cells, the third is left out.
            if (!mDynamicRails.empty()) return;
            for (const int cell : cells) Plan(group, mBoard.Grid().CellOf(cell));
        }
    }

    void Plan(int group, Cell cell) {
        const PuzzleTileGrid& grid = mBoard.Grid();
        // A cell with a train on it isn't queued, so no item is spent on it.
        if (dynamic_cast<TrainBlock*>(grid.FindLyingIn(TileLayer::Center, cell))) return;
        const RowRef<BlockData> row = GetBlockData(mBoard.CurrentLevel().GetTile(TileLayer::Lower, cell.x, cell.y));
        if (!row || row->sub != BlockSubType::TrainRail) return;
        // A tile that already stands still gets its place in the queue, and is replaced when its
        // turn comes.
        const bool isStanding = grid.FindLyingIn(TileLayer::Lower, cell) != nullptr;
        mDynamicRails.push_back({cell, row->index, group, isStanding ? nullptr : DrawOutline(group, cell)});
    }

    SceneObject* DrawOutline(int group, Cell cell) {
        SceneObject* outline = mBoard.Grid().GetTilePools().GetPoolOrAddObject("rail_planned");
        if (!outline) return nullptr;
        const RailShape shape = ShapeOfRail(mBoard.CurrentLevel(), group, cell);
        outline->Get<SpriteRenderer>().SetSprite(shape.isBend ? "rail_planned_bend" : "rail_planned");
        outline->SetRotation(shape.degrees);
        outline->SetWorldPosition(mBoard.Grid().GetTilePos(cell));
        return outline;
    }

    void OnRailItemCollected() {
        // An item that comes at the stage's end or during the awards lays nothing, and the queue
        // stays as it is.
        if (!IsAvailable()) return;
        // A copy, since `pop_front` destroys the entry itself.
        const RailWay next = mDynamicRails.front();
        mDynamicRails.pop_front();
        CreateDynamicRailBlock(next);
        mBoard.Events().Invoke<TrainRailBlockSpawn>();
    }

    void CreateDynamicRailBlock(const RailWay& way) {
        PuzzleTileGrid& grid = mBoard.Grid();
        PuzzlePoolExtension::ReturnOrDestroy(way.outline);
        // The grid would replace only what can break, and a rail can't.
        mBoard.DestroyTile(grid.FindLyingIn(TileLayer::Lower, way.cell), Scoring::Unscored);
        if (grid.CreateTileFromIndex(way.cell, way.id, way.group, Fx::Shown)) SoundManager::PlaySound(kRailSound);
    }

    std::deque<RailWay> mDynamicRails;
};

const SpawnerKind<TrainRailLevelSpawner, TrainRailSpawner> kKind;

} // namespace
} // namespace game
