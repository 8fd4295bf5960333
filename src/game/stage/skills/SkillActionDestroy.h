#pragma once

#include "game/puzzle/board/boosters/DartBooster.h"
#include "game/stage/skills/SkillAction.h"

namespace game {

/// Hits single pieces once, as the hammer does.
class SkillActionDestroy final : public SkillAction {
public:
    using SkillAction::SkillAction;

private:
    void InitOperationData(PuzzleBoard& board) override;
    TileList PrepareHit(PuzzleBoard& board, int damageEffect) override;
    void Hit(PuzzleBoard& board, Booster::Callback whenRefilled) override;

    TileList mTiles;
    std::vector<int> mBlockIndex; ///< The families from which more are picked, until there are `mExplodeCount`.
    int mExplodeCount = 0;
    DartBooster mBooster;
};

} // namespace game
