/*
 * Describes stages, their maps, opening times and rewards. A stage row leads to a StageMapTable
 * row, which leads to the level played. Ordinary and weekly stages share the base columns, so a
 * change there reaches both.
 */
#include "game/tables/rows/StageRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(StageTableBase) {
    // The offset keeps the two kinds apart: stage 12 is 10012, while challenge stage 3 is 20003.
    FIELD(index).Means("10000 + the number that players see; in the weekly challenge 20000 + its number");
    // Not the number that players see but the index of a map row.
    FIELD(stage).Means(means::Needed(means::Row("StageMapTable")));
    FIELD(limitType);
    FIELD(limitValue).Means(means::AtLeast(1, "moves or seconds"));
    FIELD(gold).Means(means::AtLeast(0, "for each win"));
    FIELD(heart).Means(means::AtLeast(0, "for the first win"));
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCnt).Means(means::Saying("for the first win", means::AmountOf("rewardId")));
    FIELD(bgmSound).Means(means::Saying("one is drawn for each play", means::Sound()));
    FIELD(starScore).Means(means::AtLeast(1, "score that each star needs"));
}

DESCRIBE(NormalStageTable) {
    FIELD(hintVideoLink).Means("not used");
    FIELD(verirodId).Means(means::Saying("who moves in after the first win", means::Row("VeriRodTable")));
    FIELD(starGold).Means(means::AtLeast(0, "for each star of a win"));
}

DESCRIBE(SpecialStageTable) {
    FIELD(character).Means("not used");
    FIELD(characterLv).Means("not used");
    FIELD(starRewardId).Means("not used");
    FIELD(starRewarCnt).Means("not used");
}

DESCRIBE(StageMapTable) {
    FIELD(index);
    // A list {301, 302} plays 301.
    FIELD(mapId).Means(means::Saying("only the first is played", means::Needed(means::Level())));
    FIELD(difficulty).Means("0 ordinary, 1 hard, 2 with a boss");
}

DESCRIBE(StageScheduleTable) {
    FIELD(index);
    FIELD(openStage).Means(means::Row("NormalStageTable"));
    // One row covers a whole stretch: openStage 10050 opens stages 1 to 50 at once.
    FIELD(openTime).Means("Unix seconds from which on openStage and all before it are open");
}

DESCRIBE(StageRewardTable) {
    FIELD(index);
    FIELD(stageIndex).Means(means::Saying("its first win opens the chest", means::Row("NormalStageTable")));
    // Matches the type column, not index, so 4 means a draw among the GachaTable rows of type 4.
    FIELD(gachaType).Means(means::Row("GachaTable", "type"));
}

DESCRIBE(ChallengeSchedule) {
    FIELD(index);
    FIELD(specialStage).Means(means::Row("SpecialStageTable"));
}

DESCRIBE(ChallengeRankingRward) {
    FIELD(index).Means("place in the ranking");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

} // namespace game
