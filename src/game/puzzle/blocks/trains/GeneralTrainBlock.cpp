#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/blocks/trains/TrainBlock.h"

namespace game {

/// The steam train: each hit earns it one cell.
class GeneralTrainBlock final : public TrainBlock {
    COMPONENT(GeneralTrainBlock, TrainBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        mNextMoveCount = 0;
        TrainBlock::Create(board, birth);
    }

    /// It doesn't note the turn, so each block that pops beside it hits it.
    TileList Explode(Cause) override { return {this}; }
    using TrainBlock::Explode;

    int CalcExplodeDamage(Hit hit) override {
        constexpr int kHitSound = 10311;
        SoundManager::PlaySound(kHitSound);
        ++mNextMoveCount;
        return TrainBlock::CalcExplodeDamage(hit);
    }

private:
    int TakeMoveCount() override { return std::exchange(mNextMoveCount, 0); }

    int mNextMoveCount = 0;
};

DESCRIBE(GeneralTrainBlock) {}

} // namespace game
