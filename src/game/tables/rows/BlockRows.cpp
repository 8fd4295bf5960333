/*
 * Describes the block rows and the tables they lean on: matches, combining pairs and blast ranges.
 * A BlockData row points to its match through matching and to its blast through explodeRange,
 * while BlockMixhintData names blocks by family. Many fields mean something only together with
 * another, or change their meaning with the kind of block, and the descriptions say where.
 */
#include "game/tables/rows/BlockRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(BlockData) {
    FIELD(index);
    FIELD(name).Means(means::Text());
    // Blocks that share a baseID are one family, so a new variant has to carry the first block's
    // id here, not its own.
    FIELD(baseID).Means("id of its family's first block; quests, combinations and most goals go by the family");
    FIELD(refID).Means(means::Saying(
        "a monkey's rope, the family that the hare jumps on, or the one that hides the duck", means::Block()));
    FIELD(type).Means("Normal: a colour; Special, Rainbow: what large groups make; Partition: a wall between cells; "
                      "Obstacle: all else");
    FIELD(sub).Means("its kind, where the rules must know it; for Normal its colour");
    FIELD(color).Means("colour in which it matches; None for all that is no colour block");
    FIELD(layer).Means("Upper: over the blocks; Lower, Lowest: under them; Row, Column: between cells. A level "
                       "says itself where its pieces lie");
    FIELD(dirType).Means("of a chain: Top or Bottom for one along a column, otherwise it lies along a row");
    // {2, 1} is two cells wide and one high.
    FIELD(size).Means("{width, height} in cells; empty is 1 by 1");
    FIELD(score).Means("points for breaking it");
    FIELD(transitionStep)
        .Means(
            "blows that break it, beyond its shield. For bosses, the clam and the machine only the last of its looks");
    // With both this and destructCheck at 0 a block neither floats nor breaks, which is why it
    // then counts as a hole.
    FIELD(moveCheck).Means("1: it floats. Otherwise it is firm, and with destructCheck 0 like a hole");
    FIELD(matchCheck).Means("1: it can be tapped and matched; a cover with 1 leaves that to what lies beneath");
    FIELD(destructCheck).Means("1: blows can break it");
    FIELD(proliferationCheck).Means("1: goo can take it over");
    FIELD(genExplodeCheck).Means("1: it goes off as soon as a match or combination has made it");
    FIELD(selectExplodeCheck).Means("1: it goes off when tapped");
    FIELD(specialExplodeCheck).Means("1: special blocks can hit it");
    FIELD(skillExplodeCheck).Means("1: helpers can hit it");
    FIELD(alignSortCheck).Means("1: it is drawn over what stands in the rows above");
    FIELD(collectCheck).Means("1: it flies to its goal when it breaks");
    FIELD(penetrateCheck).Means("not used");
    FIELD(shapeType).Means("not used");
    FIELD(explodeType).Means("only for the simulator's bots: what is General is worth setting off");
    FIELD(explodeRange)
        .Means(means::Saying("what its blast reaches, or a picture covers", means::Row("BlockExplodeRangeData")));
    // Takes a BlockColor, where Random stands for any colour and None switches the reaction off.
    // overlapExplodeMatch reads the same way, for pops over or under the block.
    FIELD(nearExplodeMatch).Means("colour whose pop beside it hits it; Random: any, None: none");
    FIELD(overlapExplodeMatch).Means("colour whose pop over or under it hits it; Random: any, None: none");
    FIELD(matching).Means(means::Saying("the match that makes it", means::Row("BlockMatchData")));
    // Empty and {0} are opposites: the first keeps the block from ever being made, the second
    // accepts whatever the match holds.
    FIELD(recipe).Means(
        means::Saying("what that match must hold; {0}: anything, empty: it is never made", means::Block()));
    FIELD(intervalTurn).Means("it acts after every so many of the player's moves");
    FIELD(cloneBlockID).Means(means::Saying("what it brings forth, or turns blocks into", means::Block()));
    // Goes with cloneBlockID, which says what is brought forth; 0 has a meaning of its own for a
    // boss.
    FIELD(cloneBlockCount).Means("how many of cloneBlockID it brings forth at a time; for a boss 0 is 1");
    FIELD(cloneBlockSort).Means("which blocks a parcel turns into this one: the nearest, or any");
    FIELD(genFX).Means(means::Saying("when it is made", means::Effect()));
    FIELD(matchFX).Means(means::Saying("when a match draws it in", means::Effect()));
    FIELD(destroyFX).Means(means::Saying("when a train runs it over", means::Effect()));
    FIELD(attackFX).Means(means::Saying("when it acts; of a parcel what flies out", means::Effect()));
    // For a train the place in the list is the direction: the second effect belongs to a hit to
    // the right.
    FIELD(damageFX).Means(
        means::Saying("when it is hit and doesn't break; of a train {left, right, up, down}", means::Effect()));
    // The order is that of ExplodeStep. A block that isn't special still keeps its breaking effect
    // in the third place, so the first two have to be filled, not left out.
    FIELD(explodeFX).Means(means::Saying(
        "{as it gets ready, as it waits, as it goes off or breaks}; only special blocks have the first two",
        means::Effect()));
    FIELD(transitionFX).Means(means::Saying("at each step, from the first", means::Effect()));
    // {1, 0, 3} shows look 1 at the first step, keeps it at the second and changes to look 3 at
    // the third.
    FIELD(transitionAnimStep).Means("number of its look at each step, from the first; 0 keeps the one before");
    FIELD(icon).Means(means::Sprite());
    FIELD(resource).Means(means::Template("tiles/prefabs"));
    FIELD(scoreColor).Means("colour of the score popup, like #3f8efc");
    FIELD(poolCount).Means("pieces that the board keeps ready");
}

DESCRIBE(BlockMatchData) {
    FIELD(index);
    // Settles which row wins when several fit the same group, so rows that differ in size need
    // different priorities.
    FIELD(priority).Means("the highest that fits wins; rows for other sizes need another");
    FIELD(sound).Means(means::Sound());
    FIELD(icon).Means("start of the hint sprites' names: ICON_COLOUR");
    FIELD(type).Means("Count: a group of blocks; Swap: special blocks that combine. The others never match");
    // {5, 6} takes groups of five or six tiles.
    FIELD(count).Means("{fewest, most} tiles");
}

DESCRIBE(BlockMixhintData) {
    FIELD(index);
    // Refers to baseID rather than index, so one row covers all the variants of both families.
    FIELD(mixA).Means(means::Row("BlockData", "baseID"));
    FIELD(mixB).Means(means::Row("BlockData", "baseID"));
    FIELD(priority).Means("from 1; the highest pair in reach combines");
}

DESCRIBE(BlockExplodeRangeData) {
    FIELD(index);
    FIELD(type).Means("Box: a rectangle; Cross: two rectangles; Circle: a circle");
    // For a Cross, (0, 1, 1, 0) is a row one cell high across the whole level and a column one
    // cell wide over its full height. A Box of (3, 3, 0, 0) covers nine cells.
    FIELD(coordinate1)
        .Means("in cells, 0 for the whole level: {(width, height, 0, 0)}, for a Cross {(width, height, width, "
               "height)}, for a Circle {(diameter, 0, 0, 0)}");
    FIELD(coordinate2).Means("not used");
}

} // namespace game
