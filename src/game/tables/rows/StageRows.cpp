#include "game/tables/rows/StageRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(StageTableBase) {
    FIELD(index);
    FIELD(stage).Means(means::Row("StageMapTable"));
    FIELD(limitType);
    FIELD(limitValue).Means("moves or seconds");
    FIELD(gold);
    FIELD(heart);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCnt);
    FIELD(bgmSound).Means(means::Sound());
    FIELD(starScore).Means("score that each star needs");
}

DESCRIBE(NormalStageTable) {
    FIELD(hintVideoLink);
    FIELD(verirodId).Means(means::Row("VeriRodTable"));
    FIELD(starGold);
}

DESCRIBE(SpecialStageTable) {
    FIELD(character);
    FIELD(characterLv);
    FIELD(starRewardId).Means(means::Item());
    FIELD(starRewarCnt);
}

DESCRIBE(StageMapTable) {
    FIELD(index);
    FIELD(mapId).Means(means::Level());
    FIELD(difficulty);
}

DESCRIBE(StageScheduleTable) {
    FIELD(index);
    FIELD(openStage).Means(means::Row("NormalStageTable"));
    FIELD(openTime).Means("Unix seconds");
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
    FIELD(rewardCount);
}

} // namespace game
