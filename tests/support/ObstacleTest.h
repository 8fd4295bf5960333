#pragma once

#include "game/puzzle/board/search/TileSearches.h"
#include "support/BoardTest.h"

namespace game {

/// For pieces that count turns and hits, whatever the colours around them are.
class ObstacleTest : public BoardTest {
protected:
    /// Without refill, so that only what is drawn is in play.
    void BeginBare(std::string_view rows) { Begin(WithoutRefill(LevelOf(rows))); }

    void Pop(Cell cell) {
        Tap(cell);
        Settle();
    }

    /// One blow on the topmost piece of the cell, outside any turn.
    void Strike(Cell cell, Hit hit = {}) { Board().DamageTiles({At(cell)}, hit, Compliment::Ignored); }

    /// Ends a turn in which nothing has popped.
    void EndTurn(Mover mover = Mover::Player) {
        if (mover == Mover::Player) Board().PerformMove();
        Board().StartRoutine(Board().ApplyGravityAsync(mover, 0));
        Settle();
    }

    TileList AllOf(int family) const { return CollectTilesByID(Board(), family, IdKind::Family); }
};

} // namespace game
