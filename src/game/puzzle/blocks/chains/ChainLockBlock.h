#pragma once

#include "game/puzzle/board/state/BoardConditions.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// No blow breaks it. It asks for so many pieces of one kind, wherever on the board they go, and then opens.
class ChainLockBlock final : public ObstacleBlock {
    COMPONENT(ChainLockBlock, ObstacleBlock);

public:
    /// The pieces that it still asks for.
    int CollectCount() const { return mCollectCount; }
    bool IsCompleted() const { return mCollectCount == 0; }
    /// Whether that piece would count.
    bool Wants(const Tile& tile) const;

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    bool IsApproveConcrete(Cell cell) const override { return !Covers(cell); }
    int GetLayerSortingOrder() const override;
    void SetHighlight(bool) override {}

private:
    void OnDeactivated() override;

    void OnDestroyTileEvent(Ref<Tile> tile);
    void UpdateCollectBlock(const Tile& tile);
    void UpdateCollectScore();
    void OnElementGone();
    Routine Open();

    Link<SpriteRenderer> mIconSprite;
    std::string mIconSpriteName;
    int mCollectBlock = 0;
    bool mCollectBase = true;
    int mCollectCount = 0;
    RoutineHandle mOpening;
    ConditionHold mActing; ///< From its last piece on, so that a lock that the last move has earned still counts.
};

} // namespace game
