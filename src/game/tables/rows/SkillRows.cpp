#include "game/tables/rows/SkillRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(SkillTable) {
    FIELD(index);
    FIELD(name).Means(means::Text());
    FIELD(icon).Means(means::Sprite());
    FIELD(targetMainType);
    FIELD(targetSubType);
    FIELD(targetValue).Means("block types, sub types or numbers, as targetSubType says");
    FIELD(targetCount);
    FIELD(action);
    FIELD(actionValue);
    FIELD(actionId).Means(means::Block());
    FIELD(nextskill).Means(means::Row("SkillTable"));
    FIELD(inputLockOn);
}

DESCRIBE(SkillDirectingGroupTable) {
    FIELD(index);
    FIELD(directingGroup).Means(means::Row("SkillDirectingTable"));
    FIELD(operationEffect).Means(means::Effect());
    FIELD(targetingSound).Means(means::Sound());
    FIELD(operationSound).Means(means::Sound());
}

DESCRIBE(SkillDirectingTable) {
    FIELD(index);
    FIELD(backgroundIndex).Means(means::Row("SkillDirectingTable"));
    FIELD(intervalTime).Means("seconds");
    FIELD(nextActionTime).Means("seconds");
    FIELD(closeTime).Means("seconds");
    FIELD(resourcePath);
}

} // namespace game
