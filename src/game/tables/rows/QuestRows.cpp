/*
 * Describes quests in two layers: the base says what is counted and how often, and QuestTable adds
 * the reward and the place in the list. Bingo quests use the base alone.
 */
#include "game/tables/rows/QuestRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(QuestBaseTable) {
    FIELD(index);
    FIELD(subType).Means("what counts: Destroy blocks, DestroyBomb special ones, DestroyObstacle obstacles, Ceremony "
                         "compliments, JoinDepratment joining a guild, DailyComplete finished quests ...");
    FIELD(group).Means("a day draws one quest from each group; for bingo the day");
    // Affects the wording of desc, not the counting. With targetType 4, a target of 88005 is shown
    // as 5.
    FIELD(targetType)
        .Means("what {0} in desc says of target: 0 its number, 1 nothing, 2 a block's name, 3 an item's name, 4 its "
               "number less 88000, 5 a stage's number");
    // With subType Destroy, target 0 and require 50, any 50 blocks finish the quest.
    FIELD(target).Means("what alone counts, as subType says: a block by its baseID, an item or a compliment; 0: all");
    FIELD(require).Means(means::AtLeast(1));
    FIELD(desc).Means(means::Text());
}

DESCRIBE(QuestTable) {
    FIELD(type).Means("Daily can be drawn for a day; Once never is");
    FIELD(name).Means(means::Text());
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardcount).Means(means::AmountOf("rewardId"));
    FIELD(sortTop).Means("1: it stands at the top, as the reward for finishing the others does");
    FIELD(next).Means("not used");
    FIELD(step).Means("order of those at the top");
}

} // namespace game
