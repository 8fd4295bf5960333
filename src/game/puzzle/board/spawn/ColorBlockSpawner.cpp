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

/// Keeps the board full of colour blocks. Each enters below the board, under the column of its group that lacks most.
class ColorBlockSpawner final : public DynamicBlockSpawner {
public:
    ColorBlockSpawner(PuzzleBoard& board, const ColorLevelSpawner& record) : DynamicBlockSpawner(board, record) {
        const Level& level = board.CurrentLevel();
        for (const auto& spawner : level.spawners) mBlockMaxCount += spawner->availableCount;
        for (const int cell : GetGroupRanges()) {
            if (!level.IsHole(cell)) AddIfNotContains(mColumns, cell % level.width);
        }
        for (const auto& [color, weight] : level.availableProbs) mWeights.push_back({color, weight});
        const int bonus = GameTableManager::Instance()->GetContsDefeatsBonusProb(board.CurrentWorld().GetConsDefeats());
        mWeights = WithBonus(std::move(mWeights), bonus, board.Dice());
        mCollectEvent = GameTableManager::GetNullableData<EventBlockCollectTable>(board.CurrentCollectEventId());
    }

    Routine CreateTilesRoutine() override {
        while (CreateTile()) co_await Seconds(kRefillSeconds);
    }

    void TopUp() override {
        if (IsAvailable()) CreateTile();
    }

    std::vector<Vec2> GetNewPositions(int count) override {
        const PuzzleTileGrid& grid = mBoard.Grid();
        const int entryRow = mBoard.CurrentLevel().height - 1 + Flow::kHiddenRows;
        std::vector<Vec2> positions;
        std::vector<int> bag;
        while (!mColumns.empty() && std::ssize(positions) < count) {
            if (bag.empty()) ShuffleRandom(bag = mColumns, mBoard.Dice());
            positions.push_back(grid.GetTilePos({bag.back(), entryRow}));
            bag.pop_back();
        }
        return positions;
    }

private:
    bool CreateTile() {
        if (mColumns.empty() || mHasFailed || mBoard.IsHoldingTiles()) return false;
        // Spare blocks that wait under one column are no use to another, so they don't count.
        Flow& flow = mBoard.Grid().GetFlow();
        if (flow.Lack(mColumns) == 0 || CountColorBlocks() - flow.Spare() >= mBlockMaxCount) return false;

        const BlockColor color = ChoiceRandomColor();
        ColorBlock* block =
            AsColorBlock(mBoard.Grid().CreateTileFromColor(*flow.NextEntry(mBoard.Dice(), mColumns), color));
        if (!block) {
            LogError("Level {} can't be refilled: there is no {} block.", mBoard.CurrentLevel().id, EnumName(color));
            mHasFailed = true;
            return false;
        }
        block->OnFalling();
        SetCollectEventBlock(*block);
        return true;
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
        if (mBoard.Dice().Range(0.0f, 1.0f) > mCollectEvent->spawnRate) return;
        block.OnEnableCollectEvent(mCollectEvent->index, mCollectEvent->eventSprite);
    }

    int64_t mBlockMaxCount = 0; ///< All colour spawners of a level fill towards the same number.
    std::vector<int> mColumns;
    ColorWeights mWeights;
    RowRef<EventBlockCollectTable> mCollectEvent;
    bool mHasFailed = false;
};

const SpawnerKind<ColorLevelSpawner, ColorBlockSpawner> kKind;

} // namespace
} // namespace game
