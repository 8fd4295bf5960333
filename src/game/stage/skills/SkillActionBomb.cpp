/*
 * Strikes ranges around one or more middles by means of a BombBooster. The middles come from the
 * input data or, if there are none, from random tiles. PrepareHit must run before Hit, since it
 * hands the booster the data that Resolve works on.
 */
#include "game/stage/skills/SkillActionBomb.h"

#include "game/puzzle/board/tiles/Tile.h"
#include "game/stage/skills/Skill.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/SkillTargets.h"

namespace game {

void SkillActionBomb::InitOperationData(PuzzleBoard& board) {
    SkillManager& skills = *SkillManager::Instance();
    const SkillTargetType type = mSkill.Row().table->targetMainType;
    if (type == SkillTargetType::MinBlock || type == SkillTargetType::MaxBlock) {
        // Tiles picked by the skill itself are entered as input, so that the code that lights and
        // aims treats them like tapped ones.
        for (const Ref<Tile> tile : PickMinMaxTiles(board, mSkill.Row())) skills.AddInputData(InputOf(*tile));
    }
    mInputTilePosition = AimPointsOf(board, skills.GetSkillInputData());
}

TileList SkillActionBomb::PrepareHit(PuzzleBoard& board, int damageEffect) {
    // Random middles are picked only now, after the casting and directing windows, which therefore
    // get no aim points from them.
    if (mInputTilePosition.empty()) mInputTilePosition = PositionsOf(PickRandomTiles(board, mSkill.Row()));
    mBooster.SetResolveData(board, mInputTilePosition, mSkill.Row().table->actionValue, damageEffect);
    return mBooster.Targets();
}

void SkillActionBomb::Hit(PuzzleBoard& board, Booster::Callback whenRefilled) {
    mBooster.Resolve(board, mSkill.Row().table->targetCount, std::move(whenRefilled));
}

} // namespace game
