/*
 * Watches how much goo is on the board and, when a growth is due, turns neighbouring pieces into
 * more of it. The handler for the end of a rearrangement drives it all: it counts a player's move
 * once, compares the goo with the count kept from the move before, grows if allowed, and reports
 * to the goal what is left. Growth gathers candidates from the goo blocks, puts them in order and
 * replaces them until enough are taken. The kept count is renewed after growth, so that new goo is
 * part of the next comparison.
 */
#include "game/frame/Collections.h"
#include "game/puzzle/blocks/obstacles/ProliferationBlock.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/IPuzzleStage.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/grid/TilePools.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/tables/lookups/BlockTables.h"

namespace game {
namespace {

/// Lets the goo grow every few moves, unless the player has just broken some, and tells its goal how much is left.
/// It takes no part in the refill.
class ProliferationSpawner final : public TileSpawner {
public:
    ProliferationSpawner(PuzzleBoard& board, const ProliferationLevelSpawner& record)
        : TileSpawner(board, record), mLevelSpawner(record) {
        constexpr int kPoolCount = 10;
        const RowRef<BlockData> block = BlockTables::GetBlockData(record.blockID);
        // Without a row for its block it never listens to the board, so it neither grows nor
        // updates a goal.
        if (!block) return;
        board.Grid().GetTilePools().AddPool(kPoolCount, block->resource);
        mProlifableCyclicTurn = std::max(block->intervalTurn, 1);
        mBeforeCollectedCount = Count();
        board.Events().Add<LevelRearrangeEndEvent, &ProliferationSpawner::OnLevelWasRearranged>(*this);
    }

    int GetProliferationBlockCount(int blockID) const override {
        return blockID == mLevelSpawner.blockID ? Count() : 0;
    }

private:
    /// A piece that may be taken over, and where the goo would come from.
    struct Meal {
        Ref<Tile> tile;
        Vec2 origin;
    };

    TileList AllGoo() const { return CollectTilesByID(mBoard, mLevelSpawner.blockID, IdKind::Block); }
    int Count() const { return static_cast<int>(AllGoo().size()); }

    void OnLevelWasRearranged(Mover mover) {
        if (mBoard.CurrentlyAwarding()) return;
        // Should the event come again in the same turn, the turn number keeps the move from being
        // counted twice.
        if (mover == Mover::Player && mSpawnTurnCount != mBoard.CurrentTurnCount()) {
            mSpawnTurnCount = mBoard.CurrentTurnCount();
            // With an interval of 2 and 5 goo, a second move that leaves 4 doesn't grow. The
            // counter stays at 2, so a third move that breaks none finds 3 >= 2 and 4 >= 4, and
            // the goo grows at once.
            if (++mCumulativeTurnCount >= mProlifableCyclicTurn && Count() >= mBeforeCollectedCount) Grow();
            mBeforeCollectedCount = Count();
        }
        UpdateGoal();
    }

    void Grow() {
        mCumulativeTurnCount = 0;
        std::vector<Meal> meals = FindMeals([](const Tile& goo) { return !IsUnderDispenser(goo); });
        // Goo beneath a dispenser gets its chance if the rest has found nothing.
        if (meals.empty()) meals = FindMeals(IsUnderDispenser);
        ShuffleRandom(meals, mBoard.Dice());
        // Being stable, the sort keeps the shuffled order within a block type: lower types go
        // first, and chance decides among equals.
        std::ranges::stable_sort(meals, {}, [](const Meal& meal) { return meal.tile->GetBlockType(); });

        int wanted = std::max(mLevelSpawner.proliferationCount, 1);
        for (const Meal& meal : meals) {
            if (wanted > 0 && TakeOver(meal)) --wanted;
        }
    }

    static bool IsUnderDispenser(const Tile& goo) {
        const Tile* cover = goo.GetExistUpperTile();
        return cover && cover->GetBlockSubType() == BlockSubType::Dispensor;
    }

    std::vector<Meal> FindMeals(bool (*mayGrow)(const Tile&)) const {
        std::vector<Meal> meals;
        for (const Ref<Tile> tile : AllGoo()) {
            const auto* goo = dynamic_cast<const ProliferationBlock*>(tile.Get());
            if (!goo || !mayGrow(*goo)) continue;
            for (const Ref<Tile> neighbour : goo->ProliferationNeighborTiles()) {
                // A piece that touches two goo blocks is listed once, with the first of them as
                // its origin.
                if (std::ranges::count(meals, neighbour, &Meal::tile) == 0)
                    meals.push_back({neighbour, goo->GetPosition()});
            }
        }
        return meals;
    }

    bool TakeOver(const Meal& meal) {
        if (IsBlockDestroyed(meal.tile)) return false;
        PuzzleTileGrid& grid = mBoard.Grid();
        // Read before the piece is destroyed, as its position tells where the goo must go.
        const Cell cell = grid.NearestCell(meal.tile->GetPosition());
        const BlockData& eaten = meal.tile->TileData();
        meal.tile->Destroy(Exit::Quiet, Scoring::Unscored);
        Tile* made = grid.CreateTileFromIndex(cell, mLevelSpawner.blockID, 0, Fx::Shown);
        if (auto* goo = dynamic_cast<ProliferationBlock*>(made)) goo->CreepFrom(meal.origin, eaten);
        return made;
    }

    void UpdateGoal() {
        GameState& state = mBoard.CurrentPuzzleStage().CurrentScore();
        const int blockID = mLevelSpawner.blockID;
        auto* goal = dynamic_cast<DestroyAllProliferationGoal*>(state.TryGoalCollectable(blockID, blockID));
        // A completed goal is left as it is, so goo that appears later can't undo it here.
        if (!goal || state.IsComplete(*goal)) return;
        const int left = Count();
        goal->destroyedAllBlocks = left == 0;

        IPuzzleScreen* screen = mBoard.CurrentPuzzleScreen();
        if (!screen) return;
        if (IGoalElement* element = screen->GetGoalElement(goal->collect)) element->SetCollectAmount(left);
        screen->UpdateGoals(state);
    }

    // Held by reference, so the level's record must outlive the spawner.
    const ProliferationLevelSpawner& mLevelSpawner;
    int mProlifableCyclicTurn = 1; ///< The player's moves from one growth to the next.
    int mCumulativeTurnCount = 0;  ///< The player's moves since the last growth.
    int mSpawnTurnCount = 0;       ///< The last move that it has counted.
    int mBeforeCollectedCount = 0; ///< The goo that there was after that move.
};

const SpawnerKind<ProliferationLevelSpawner, ProliferationSpawner> kKind;

} // namespace
} // namespace game
