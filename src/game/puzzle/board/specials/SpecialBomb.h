#pragma once

#include "game/puzzle/board/specials/SpecialBlock.h"

namespace game {

/// A line sweet, a cross or a bomb: it takes the shape that its row's `explodeRange` names.
class SpecialBomb final : public SpecialBlock {
    COMPONENT(SpecialBomb, SpecialBlock);

public:
    using SpecialBlock::Explode;
    Routine Explode(Cause cause, TileList* reached) override;
    TileList Foresee() const override { return TilesInRange(Board(), GetPosition(), TileData()); }

    /// What such a bomb would hit from that place.
    static TileList TilesInRange(const PuzzleBoard& board, Vec2 position, const BlockData& bomb);
    /// The effect that lies over its range while a finger rests on it, or 0.
    int PreviewFx() const { return mPreviewFx; }

private:
    void AddBlast(TileList& reached) override;

    int mPreviewFx = 0;
};

} // namespace game
