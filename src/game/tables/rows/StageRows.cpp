#include "game/tables/rows/StageRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(StageTableBase) {
    FIELD(index);
    FIELD(stage).Means(means::Needed(means::Row("StageMapTable")));
    FIELD(limitType);
    FIELD(limitValue).Means(means::AtLeast(1, "moves or seconds"));
    FIELD(gold).Means(means::AtLeast(0, "for each win"));
    FIELD(heart).Means(means::AtLeast(0, "for the first win"));
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCnt).Means(means::AtLeast(0, "how many for the first win"));
    FIELD(bgmSound).Means(means::Sound());
    FIELD(starScore).Means(means::AtLeast(1, "score that each star needs"));
}

DESCRIBE(NormalStageTable) {
    FIELD(hintVideoLink).Means("not used");
    FIELD(verirodId).Means(means::Row("VeriRodTable"));
    FIELD(starGold).Means(means::AtLeast(0, "for each star of a win"));
}

DESCRIBE(SpecialStageTable) {
    FIELD(character).Means("not used");
    FIELD(characterLv).Means("not used");
    FIELD(starRewardId).Means(means::Item());
    FIELD(starRewarCnt).Means(means::AtLeast(0));
}

DESCRIBE(StageMapTable) {
    FIELD(index);
    FIELD(mapId).Means(means::Needed(means::Level()));
    FIELD(difficulty).Means("0 ordinary, 1 hard, 2 with a boss");
}

DESCRIBE(StageScheduleTable) {
    FIELD(index);
    FIELD(openStage).Means(means::Row("NormalStageTable"));
    FIELD(openTime).Means("Unix seconds from which on openStage and all before it are open");
}

DESCRIBE(StageRewardTable) {
    FIELD(index);
    FIELD(stageIndex).Means(means::Row("NormalStageTable"));
    FIELD(gachaType).Means(means::Row("GachaTable", "type"));
}

DESCRIBE(ChallengeSchedule) {
    FIELD(index);
    FIELD(specialStage).Means(means::Row("SpecialStageTable"));
}

DESCRIBE(ChallengeRankingRward) {
    FIELD(index).Means("place in the ranking");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

} // namespace game
