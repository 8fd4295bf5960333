#include "game/tables/rows/StageRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(StageTableBase) {
    FIELD(index);
    FIELD(stage).Means(means::Needed(means::Row("StageMapTable")));
    FIELD(limitType);
    FIELD(limitValue).Means(means::AtLeast(1, "moves or seconds"));
    FIELD(gold).Means(means::AtLeast(0));
    FIELD(heart).Means(means::AtLeast(0));
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCnt).Means(means::AtLeast(0));
    FIELD(bgmSound).Means(means::Sound());
    FIELD(starScore).Means(means::AtLeast(1, "score that each star needs"));
}

DESCRIBE(NormalStageTable) {
    FIELD(hintVideoLink);
    FIELD(verirodId).Means(means::Row("VeriRodTable"));
    FIELD(starGold).Means(means::AtLeast(0));
}

DESCRIBE(SpecialStageTable) {
    FIELD(character);
    FIELD(characterLv);
    FIELD(starRewardId).Means(means::Item());
    FIELD(starRewarCnt).Means(means::AtLeast(0));
}

DESCRIBE(StageMapTable) {
    FIELD(index);
    FIELD(mapId).Means(means::Needed(means::Level()));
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
    FIELD(rewardCount).Means(means::AtLeast(0));
}

} // namespace game
