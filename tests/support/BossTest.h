#pragma once

#include "game/puzzle/blocks/bosses/BossBlock.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "support/BoardTest.h"

namespace game {

/// A board with a boss, drawn as A, on which turns pass without a block being popped.
class BossTest : public BoardTest {
protected:
    static constexpr int kRed = 105;
    static constexpr int kBomb = 203;
    static constexpr int kCrate = 401;

    static Level LevelWith(std::string_view boss, std::string_view rows) {
        return LevelOf(rows, fmt::format("colors: red blue green yellow purple\ngoals: 999 red\nA: {}\n", boss));
    }

    /// Without a refill. `mBoss` is the first boss of the drawing.
    void BeginWith(std::string_view boss, std::string_view rows) {
        Begin(WithoutRefill(LevelWith(boss, rows)));
        for (const Ref<Tile> tile : Grid().CenterLayer()) {
            if (!mBoss) mBoss = dynamic_cast<BossBlock*>(tile.Get());
        }
        ASSERT_TRUE(mBoss);
    }

    void EndTurn(Mover mover = Mover::Player) {
        if (mover == Mover::Player) Board().PerformMove();
        Board().Events().Invoke<LevelRearrangeEndEvent>(mover);
    }
    /// Returns when the boss has begun its next move.
    void Provoke() {
        for (int moves = mBoss->MovesUntilAttack(); moves > 0; --moves) EndTurn();
    }
    void LetItAct() {
        Provoke();
        Settle();
    }
    void Strike(Ref<Tile> tile) { Board().ExplodeTile(Cause::Blast, tile, Compliment::Ignored); }
    int CountOf(int blockID) const {
        return static_cast<int>(CollectTilesByID(Board(), blockID, IdKind::Family).size());
    }

    Ref<BossBlock> mBoss;
};

} // namespace game
