#include "engine/core/Describe.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

/// The cactus. At the end of each period of its row's `intervalTurn` moves it heals by one step, unless it was hit in
/// that period.
class RecoveryStepBlock final : public ObstacleBlock {
    COMPONENT(RecoveryStepBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        ObstacleBlock::Create(board, birth);
        mCumulativeTurnCount = 0;
        mIgnoreRecovery = false;
        board.Events().Add<LevelRearrangeEndEvent, &RecoveryStepBlock::OnLevelWasRearranged>(*this);
    }

    int CalcExplodeDamage(Hit hit) override {
        mIgnoreRecovery = true;
        return ObstacleBlock::CalcExplodeDamage(hit);
    }

private:
    static constexpr int kHealingFx = 119836;

    void OnLevelWasRearranged(Mover mover) {
        if (mover != Mover::Player || !IsAvailable() || ++mCumulativeTurnCount < TileData().intervalTurn) return;
        MoveRecoveryTransition();
        mCumulativeTurnCount = 0;
        mIgnoreRecovery = false;
    }

    void MoveRecoveryTransition() {
        if (CurrentTransStep() < 2 || mIgnoreRecovery) return;
        PlayEffect(kHealingFx);
        SetCurrentTransStep(CurrentTransStep() - 1);
        SetTransitionAnimation(CurrentTransStep(), Fx::Shown);
    }

    int mCumulativeTurnCount = 0; ///< The player's moves in this period.
    bool mIgnoreRecovery = false; ///< It was hit in this period.
};

DESCRIBE(RecoveryStepBlock) {}

} // namespace game
