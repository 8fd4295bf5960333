#include "game/tables/rows/BlockRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(BlockData) {
    FIELD(index);
    FIELD(name).Means(means::Text());
    FIELD(baseID);
    FIELD(refID).Means(means::Block());
    FIELD(type);
    FIELD(sub);
    FIELD(color);
    FIELD(layer);
    FIELD(dirType);
    FIELD(size).Means("{width, height} in cells");
    FIELD(score);
    FIELD(transitionStep);
    FIELD(moveCheck);
    FIELD(matchCheck);
    FIELD(destructCheck);
    FIELD(proliferationCheck);
    FIELD(genExplodeCheck);
    FIELD(selectExplodeCheck);
    FIELD(specialExplodeCheck);
    FIELD(skillExplodeCheck);
    FIELD(alignSortCheck);
    FIELD(collectCheck);
    FIELD(penetrateCheck);
    FIELD(shapeType);
    FIELD(explodeType);
    FIELD(explodeRange).Means(means::Row("BlockExplodeRangeData"));
    FIELD(nearExplodeMatch);
    FIELD(overlapExplodeMatch);
    FIELD(matching).Means(means::Row("BlockMatchData"));
    FIELD(recipe).Means(means::Block());
    FIELD(intervalTurn).Means("turns");
    FIELD(cloneBlockID).Means(means::Block());
    FIELD(cloneBlockCount);
    FIELD(cloneBlockSort);
    FIELD(genFX).Means(means::Effect());
    FIELD(matchFX).Means(means::Effect());
    FIELD(destroyFX).Means(means::Effect());
    FIELD(attackFX).Means(means::Effect());
    FIELD(damageFX).Means(means::Effect());
    FIELD(explodeFX).Means(means::Effect());
    FIELD(transitionFX).Means(means::Effect());
    FIELD(transitionAnimStep);
    FIELD(icon).Means(means::Sprite());
    FIELD(resource).Means(means::Template("tiles/prefabs"));
    FIELD(scoreColor).Means("colour of the score popup");
    FIELD(poolCount);
}

DESCRIBE(BlockMatchData) {
    FIELD(index);
    FIELD(priority);
    FIELD(sound).Means(means::Sound());
    FIELD(icon).Means("start of the hint sprites' names: ICON_COLOUR");
    FIELD(type);
    FIELD(count).Means("{fewest, most} tiles");
}

DESCRIBE(BlockMixhintData) {
    FIELD(index);
    FIELD(mixA).Means(means::Row("BlockData", "baseID"));
    FIELD(mixB).Means(means::Row("BlockData", "baseID"));
    FIELD(priority);
}

DESCRIBE(BlockExplodeRangeData) {
    FIELD(index);
    FIELD(type);
    FIELD(coordinate1).Means("{(width, height, 0, 0)} in cells; 0 is the whole level");
    FIELD(coordinate2);
}

} // namespace game
