#pragma once

#include "engine/device/Input.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "support/BoardRound.h"
#include "support/GameTest.h"

namespace game {

/// Plays a drawn level with a finger: `Begin("rrb \n gby"); Tap({0, 0}); Settle();`
class BoardTest : public GameTest {
protected:
    static constexpr std::string_view kUsualHead = "colors: red blue green yellow\ngoals: 999 red\n";

    static Level LevelOf(std::string_view rows, std::string_view head = kUsualHead) {
        return BoardRound::LevelOf(std::string(head).append(rows));
    }
    /// So that only the drawn blocks are in play.
    static Level WithoutRefill(Level level) {
        level.spawners.clear();
        return level;
    }

    /// Ends when the board rests.
    void Begin(Level level) {
        const Result<> begun = mRound.Begin(std::move(level));
        ASSERT_TRUE(begun) << begun.Reason();
        ASSERT_TRUE(TickUntil([this] { return mRound.hasStarted; }));
        Settle();
    }
    void Begin(std::string_view rows) { Begin(LevelOf(rows)); }
    void Settle() {
        Tick();
        ASSERT_TRUE(TickUntil([this] { return Board().IsResting(); })) << Board().Conditions().Describe();
    }

    void Touch(InputEvent::Kind kind, Vec2 worldPoint) {
        Input::Get().Push({kind, PuzzleCamera::Instance()->WorldToScreen(worldPoint)});
        Tick();
    }
    void Press(Cell cell) { Touch(InputEvent::Kind::Press, Grid().GetTilePos(cell)); }
    void Release(Cell cell) { Touch(InputEvent::Kind::Release, Grid().GetTilePos(cell)); }
    void Tap(Cell cell) {
        Press(cell);
        Release(cell);
    }

    /// Makes so many random moves, or fewer if the goals are met or no move is left. After each the board must rest
    /// with one block in the middle of every cell that blocks can get to.
    void PlayAtRandom(int moves);
    /// Names the cells that are empty, or hold two blocks, or one that lies askew.
    std::string Disorder() const;

    PuzzleBoard& Board() const { return mRound.Board(); }
    PuzzleTileGrid& Grid() const { return Board().Grid(); }
    Tile* At(Cell cell) const { return Grid().GetTopLayerTile(cell); }

    /// The board as it is drawn in a level, rows parted by '/'; '.' is an empty cell.
    std::string Shown() const {
        const Level& level = Board().CurrentLevel();
        std::string rows;
        for (int index = 0; index < level.GetTotalCount(); ++index) {
            if (index > 0 && index % level.width == 0) rows += '/';
            const Tile* tile = At(Grid().CellOf(index));
            if (!tile) rows += level.IsHole(index) ? '#' : '.';
            else if (tile->GetBlockType() == BlockType::Normal)
                rows += "bgopry"[static_cast<int>(tile->TileData().color)];
            else rows += tile->IsCenterLayer() ? static_cast<char>('1' + tile->GetHitCount()) : '_';
        }
        return rows;
    }

    BoardRound& mRound = BoardRound::Create();
};

} // namespace game
