/*
 * Refills the board with colour blocks up to a number summed over the level's spawner records. The
 * constructor splits the group's open cells into bottom columns and inlets and settles the colour
 * weights. The timed refill and `TopUp` both work through `CreateBelow` and `CreateAtInlet`, which
 * ask `MayCreate`, choose a place and a colour, and leave the rest to `Create`. A failure there
 * sets `mHasFailed`, which is never cleared and so ends every loop.
 */
#include "engine/core/Log.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/IPuzzleWorld.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/spawn/ColorWeights.h"
#include "game/puzzle/board/spawn/TileSpawner.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"

namespace game {
namespace {

/// Keeps the board full of colour blocks. For the bottom cells of its group they enter behind the clouds, under the
/// column that lacks most. In a cell further up, an inlet, a block appears whenever the last one has floated away.
class ColorBlockSpawner final : public DynamicBlockSpawner {
public:
    ColorBlockSpawner(PuzzleBoard& board, const ColorLevelSpawner& record) : DynamicBlockSpawner(board, record) {
        const Level& level = board.CurrentLevel();
        for (const auto& spawner : level.spawners) mBlockMaxCount += spawner->availableCount;
        for (const int cell : GetGroupRanges()) {
            // A cell named twice counts once, so no column is listed twice. On a level 9 wide and
            // 10 high, cell 84 lies in the bottom row and gives column 3.
            if (level.IsHole(cell) || !AddIfNotContains(mCells, cell)) continue;
            if (IsInBottomRow(cell)) mColumns.push_back(cell % level.width);
            else mInlets.push_back(cell);
        }
        for (const auto& [color, weight] : level.availableProbs) mWeights.push_back({color, weight});
        const int bonus = GameTableManager::Instance()->GetContsDefeatsBonusProb(board.CurrentWorld().GetConsDefeats());
        // Drawn once here, so the favoured colour stays the same for the spawner's whole life.
        mWeights = WithBonus(std::move(mWeights), bonus, board.Dice());
        mCollectEvent = TableStore::GetNullableData<EventBlockCollectTable>(board.CurrentCollectEventId());
    }

    std::span<const int> GetEntryCells() const override { return mCells; }

    // One block per wait. The inlets get their turn only when nothing can come in from below.
    Routine CreateTilesRoutine() override {
        while (CreateBelow() || CreateAtInlet()) co_await Seconds(kRefillSeconds);
    }

    // `SpawnerGroups::TopUp` calls this on every spawner, so the check for the phase has to be
    // made here. At most one block comes from below, but all clear inlets are served at once.
    void TopUp() override {
        if (!IsAvailable()) return;
        CreateBelow();
        while (CreateAtInlet()) {
        }
    }

    std::vector<Vec2> GetNewPositions(int count) override {
        const PuzzleTileGrid& grid = mBoard.Grid();
        std::vector<Vec2> positions;
        std::vector<int> bag;
        while (!mCells.empty() && std::ssize(positions) < count) {
            // Each cell is dealt once before any comes again: 3 cells and a count of 7 give two
            // full rounds and one more.
            if (bag.empty()) ShuffleRandom(bag = mCells, mBoard.Dice());
            Cell cell = grid.CellOf(bag.back());
            if (IsInBottomRow(bag.back())) cell.y += Flow::kHiddenRows;
            positions.push_back(grid.GetTilePos(cell));
            bag.pop_back();
        }
        return positions;
    }

private:
    bool IsInBottomRow(int cell) const { return mBoard.Grid().CellOf(cell).y == mBoard.CurrentLevel().height - 1; }

    bool MayCreate() const {
        // Spare blocks that wait under one column are no use to another, so they don't count.
        return !mHasFailed && !mBoard.IsHoldingTiles() &&
               CountColorBlocks() - mBoard.Grid().GetFlow().Spare() < mBlockMaxCount;
    }

    bool CreateBelow() {
        Flow& flow = mBoard.Grid().GetFlow();
        // `Lack` has to be asked first, because the entry is dereferenced below without a check.
        if (mColumns.empty() || flow.Lack(mColumns) == 0 || !MayCreate()) return false;
        const BlockColor color = ChoiceRandomColor();
        return Create(*flow.NextEntry(mBoard.Dice(), mColumns), color);
    }

    bool CreateAtInlet() {
        PuzzleTileGrid& grid = mBoard.Grid();
        std::vector<int> clear = mInlets;
        std::erase_if(clear, [&grid](int cell) { return !grid.GetFlow().IsClear(cell); });
        if (clear.empty() || !MayCreate()) return false;
        const Cell inlet = grid.CellOf(GetRandomItem(clear, mBoard.Dice()));
        ColorBlock* block = Create(grid.GetTilePos(inlet), ChoiceRandomColor());
        if (block) block->PlaySpawn(Fx::Hidden);
        return block;
    }

    // Both ways in end here. The error is logged once, since `MayCreate` refuses from then on.
    ColorBlock* Create(Vec2 position, BlockColor color) {
        ColorBlock* block = AsColorBlock(mBoard.Grid().CreateTileFromColor(position, color));
        if (!block) {
            LogError("Level {} can't be refilled: there is no {} block.", mBoard.CurrentLevel().id, EnumName(color));
            mHasFailed = true;
            return nullptr;
        }
        block->OnFalling();
        SetCollectEventBlock(*block);
        return block;
    }

    int64_t CountColorBlocks() const {
        return std::ranges::count_if(mBoard.Grid().CenterLayer(),
                                     [](Ref<Tile> tile) { return AsColorBlock(tile.Get()); });
    }

    BlockColor ChoiceRandomColor() const {
        if (mWeights.empty()) return GetRandomItem(mBoard.CurrentLevel().availableColors, mBoard.Dice());
        return ColorAt(mWeights, mBoard.Dice().Range(0.0f, 1.0f));
    }

    void SetCollectEventBlock(ColorBlock& block) const {
        if (!mCollectEvent || mBoard.IsStageEnd() || !Contains(mCollectEvent->blockColors, block.GetBlockSubType()))
            return;
        // With a rate of 0.25, about a quarter of the blocks in the event's colours are marked.
        if (mBoard.Dice().Range(0.0f, 1.0f) > mCollectEvent->spawnRate) return;
        block.OnEnableCollectEvent(mCollectEvent->index, mCollectEvent->eventSprite);
    }

    int64_t mBlockMaxCount = 0; ///< All colour spawners of a level fill towards the same number.
    std::vector<int> mCells;    ///< The open cells of its group, each once.
    std::vector<int> mColumns;  ///< Of those in the bottom row.
    std::vector<int> mInlets;   ///< The other cells.
    ColorWeights mWeights;
    RowRef<EventBlockCollectTable> mCollectEvent;
    bool mHasFailed = false;
};

const SpawnerKind<ColorLevelSpawner, ColorBlockSpawner> kKind;

} // namespace
} // namespace game
