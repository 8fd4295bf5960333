/*
 * Describes what a skill does and how it is shown. SkillTable picks targets and acts on them,
 * while a directing group names the steps of the staging and SkillDirectingTable times each step.
 */
#include "game/tables/rows/SkillRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(SkillTable) {
    FIELD(index);
    FIELD(name).Means("not used: the name is that of the item");
    FIELD(icon).Means("not used: the icon is that of the item");
    FIELD(targetMainType)
        .Means("InputId: a tapped block; InputLoc: a tapped place; RandomBlock: any that fits; MissionBlock: what the "
               "goals need; MinBlock, MaxBlock: one of the rarest or commonest colour");
    FIELD(targetSubType).Means("what targetValue lists; All allows everything");
    FIELD(targetValue).Means("block types, sub types or numbers, as targetSubType says");
    FIELD(targetCount).Means("how many are drawn where none is tapped; for Bomb also the hits on each piece");
    FIELD(action).Means("Destroy and Bomb in a stage, Replace and AddTurn before it; the others do nothing");
    // Read according to action: 3 is a row of the explosion ranges for Bomb, but three moves for
    // AddTurn.
    FIELD(actionValue).Means("for Bomb an index of block_explode_range.csv; otherwise how many blocks or moves");
    FIELD(actionId).Means(means::Saying("Replace puts in one of these", means::Block()));
    FIELD(nextskill).Means(means::Saying("does its part as well", means::Row("SkillTable")));
    FIELD(inputLockOn).Means("not used");
}

DESCRIBE(SkillDirectingGroupTable) {
    FIELD(index);
    // The position gives the role: {11, 12, 13} plays step 11 at the cast, 12 at the strike and 13
    // at each target.
    FIELD(directingGroup)
        .Means(means::Saying("{as it is cast, its strike, at each target}", means::Row("SkillDirectingTable")));
    FIELD(operationEffect).Means(means::Row("SkillDirectingTable"));
    FIELD(targetingSound).Means(means::Sound());
    FIELD(operationSound).Means(means::Sound());
}

DESCRIBE(SkillDirectingTable) {
    FIELD(index);
    FIELD(backgroundIndex).Means(means::Row("SkillDirectingTable"));
    // With intervalTime 0.2, nextActionTime 0.5 and closeTime 1, three effects start at 0, 0.2 and
    // 0.4 seconds; the next step follows at 0.9 and the effects go at 1.9.
    FIELD(intervalTime).Means("seconds between two of its effects");
    FIELD(nextActionTime).Means("seconds from its last effect to the next step");
    FIELD(closeTime).Means("seconds that its effects stay after that");
    FIELD(resourcePath).Means(means::Template("characters"));
}

} // namespace game
