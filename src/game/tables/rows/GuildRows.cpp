#include "game/tables/rows/GuildRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(GuildBadgeTable) {
    FIELD(index);
    FIELD(onOff);
    FIELD(sort);
    FIELD(Type);
    FIELD(moneyType).Means(means::Item());
    FIELD(price).Means(means::PriceInItemOf("moneyType"));
    FIELD(resources).Means(means::Sprite());
}

DESCRIBE(GuildLanguageTable) {
    FIELD(index);
    FIELD(language);
    FIELD(code);
}

DESCRIBE(RaidBossTable) {
    FIELD(index);
    FIELD(bossId);
    FIELD(name).Means(means::Text());
    FIELD(img).Means(means::Sprite());
    FIELD(attribution).Means(means::Block());
    FIELD(dialogue).Means(means::Text());
}

DESCRIBE(RaidLevelTable) {
    FIELD(index);
    FIELD(lv);
    FIELD(bossHP);
    FIELD(rewardMin).Means(means::AtLeast(0));
    FIELD(rewardMax).Means(means::AtLeast(0));
    FIELD(expire).Means("seconds that it stays");
    FIELD(appearRate).Means("weight among the levels");
}

DESCRIBE(RaidRewardTable) {
    FIELD(index);
    FIELD(rewardId).Means(means::Item());
    FIELD(count).Means(means::AtLeast(0));
}

DESCRIBE(RaidBonusTable) {
    FIELD(index).Means("character level");
    FIELD(bonusLv);
    FIELD(bonusAtt);
}

DESCRIBE(RaidRankingRewardTable) {
    FIELD(index).Means("rank");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

} // namespace game
