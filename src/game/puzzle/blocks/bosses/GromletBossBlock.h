#pragma once

#include "game/puzzle/blocks/bosses/PatrolBossBlock.h"

namespace game {

/// The muncher: it walks up and down its column, and after each step eats the blocks around it. The stage is lost when
/// it has had its fill of the kind that it wishes for.
class GromletBossBlock final : public PatrolBossBlock {
    COMPONENT(GromletBossBlock, PatrolBossBlock);

public:
    /// How many of the blocks that it wishes for it still lacks.
    int CollectBlockCount() const { return mCollectBlockCount; }

    void Create(PuzzleBoard& board, const TileBirth& birth) override;

private:
    Patrol MakePatrol() const override { return {GetCell(), {GetCell().x, GoalPoint().y}}; }
    Routine OnMoveCompleted() override;
    float CollectRadius() const;
    /// Answers the seconds until the block's picture is in its mouth.
    float Devour(Ref<Tile> block);
    void UpdateCollectBlock();

    Link<SpriteRenderer> mIconSprite;
    int mMorselFx = 0; ///< A picture that takes the look of an eaten block.

    int mCollectBlockID = 0;
    int mCollectBlockCount = 0;
};

} // namespace game
