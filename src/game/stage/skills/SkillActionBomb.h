#pragma once

#include "game/puzzle/board/boosters/BombBooster.h"
#include "game/stage/skills/SkillAction.h"

namespace game {

/// Hits all within a range, as the pocket bomb and the pinwheel do. Its row's `actionValue` names the range, and
/// `targetCount` says how hard it hits.
class SkillActionBomb final : public SkillAction {
public:
    using SkillAction::SkillAction;

private:
    void InitOperationData(PuzzleBoard& board) override;
    TileList PrepareHit(PuzzleBoard& board, int damageEffect) override;
    void Hit(PuzzleBoard& board, Booster::Callback whenRefilled) override;

    std::vector<Vec2> mInputTilePosition; ///< The middles of its ranges.
    BombBooster mBooster;
};

} // namespace game
