#pragma once

#include "game/puzzle/board/specials/SpecialBlock.h"

namespace game {

class RainbowTrailEffect;

/// Sends a ribbon to every block of one colour, and takes them with it. Alone it chooses the commonest colour, and with
/// a colour block as its partner that one's. With a line or a bomb it turns some blocks, of any colour, into more of
/// those instead.
class RainbowBomb final : public SpecialBlock {
    COMPONENT(RainbowBomb, SpecialBlock);

public:
    /// Its partner in a combination; null for none.
    void SetMatchBlock(const Tile* matchBlock);
    RowRef<BlockData> GetMatchBlockData() const;
    /// Whether there is any block that it could turn.
    bool IsExistSpawpingBlocks() const;

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    using SpecialBlock::Explode;
    Routine Explode(Cause cause, TileList* reached) override;
    TileList Foresee() const override { return GetManyColorBlocks(); }

private:
    void AddBlast(TileList& reached) override;
    TileList GetManyColorBlocks() const;
    TileList GetColorMatchBlocks(BlockColor color) const;
    TileList GetColorSpawpingBlocks() const;

    /// Locks and marks them one after the other.
    Routine Claim(TileList tiles, TileList* reached, float secondsEach);
    /// Turns some of `candidates`, drawn at random, into special blocks, and adds those to `made`.
    Routine Swapped(TileList candidates, TileList* made, float secondsEach);
    Tile* TurnIntoSpecial(Ref<Tile> block, Vec2 position);
    /// The `number`th ribbon sounds that note of the scale.
    RainbowTrailEffect* ShowTrailFx(Tile& target, int number);
    void ShowMatchFx(Tile& target);

    int mBombComboMatchingFx = 119631;
    int mStripedComboMatchingFx = 119632;

    int mMatchBlockID = 0;
    bool mIsSpwaping = false; ///< This explosion turns blocks instead of taking them.
};

} // namespace game
