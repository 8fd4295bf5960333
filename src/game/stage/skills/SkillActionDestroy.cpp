/*
 * Strikes single pieces by means of a DartBooster. InitOperationData gathers tiles, block indices
 * and a count, as the row's target type demands; PrepareHit hands them to the booster, and Hit
 * resolves it.
 */
#include "game/stage/skills/SkillActionDestroy.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/boosters/MissionBlockGuide.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/stage/skills/Skill.h"
#include "game/stage/skills/SkillManager.h"
#include "game/stage/skills/SkillTargets.h"

namespace game {

void SkillActionDestroy::InitOperationData(PuzzleBoard& board) {
    using enum SkillTargetType;
    const SkillTable& row = *mSkill.Row().table;
    // The object serves every use of its skill, so what the last use left must go first.
    mTiles.clear();
    mBlockIndex.clear();
    mExplodeCount = row.actionValue;

    switch (row.targetMainType) {
    case InputId:
    case InputLoc:
        for (const EventSkillData& input : SkillManager::Instance()->GetSkillInputData()) {
            // An input without a tile adds none, but its block index is still passed on.
            AddNotNull(mTiles, TileOf(input));
            mBlockIndex.push_back(input.mBlockIndex);
        }
        break;
    case RandomBlock:
        mTiles = PickRandomTiles(board, mSkill.Row());
        // With the BaseId subtype, the row's target ids go along as block indices beside the
        // random tiles.
        if (row.targetSubType == SkillTargetSubType::BaseId) mBlockIndex = mSkill.Row().targetId;
        break;
    case MissionBlock: mTiles = MissionBlockGuide(board).FoundTargetBlock(row.actionValue); break;
    case MinBlock:
    case MaxBlock: mTiles = PickMinMaxTiles(board, mSkill.Row()); break;
    // The input of an earlier skill has been cleared by now, so `PastId` and `PastLoc` have nothing to go by.
    default: break;
    }
}

TileList SkillActionDestroy::PrepareHit(PuzzleBoard& board, int damageEffect) {
    // A new booster, so that nothing is carried over from an earlier strike.
    mBooster = {};
    mBooster.SetResolveData(board, mTiles, mBlockIndex, mExplodeCount, damageEffect);
    return mBooster.Targets();
}

void SkillActionDestroy::Hit(PuzzleBoard& board, Booster::Callback whenRefilled) {
    mBooster.Resolve(board, 1, std::move(whenRefilled));
}

} // namespace game
