/*
 * Attaches meanings to the columns of the guild and raid tables, so that a bare number can be read
 * as an item, a text, a block or a plain amount. Prices and reward counts mean nothing alone: each
 * points by name to the sibling field that holds the item id.
 */
#include "game/tables/rows/GuildRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(GuildBadgeTable) {
    FIELD(index);
    FIELD(onOff).Means("not used");
    FIELD(sort).Means("the highest stands first");
    FIELD(Type).Means("not used");
    FIELD(moneyType).Means(means::Item());
    // The string names a sibling field, so renaming moneyType must change it too. With moneyType 6
    // and price 50 the badge costs 50 diamonds.
    FIELD(price).Means(means::PriceInItemOf("moneyType"));
    FIELD(resources).Means(means::Sprite());
}

DESCRIBE(GuildLanguageTable) {
    FIELD(index);
    FIELD(language).Means("as its speakers call it");
    FIELD(code).Means("stands beside a guild in capitals");
}

DESCRIBE(RaidBossTable) {
    FIELD(index);
    FIELD(bossId).Means("number by which a raid names it");
    FIELD(name).Means(means::Text());
    FIELD(img).Means(means::Sprite());
    FIELD(attribution).Means(means::Saying("shown as its weak spot", means::Block()));
    FIELD(dialogue).Means(means::Text());
}

DESCRIBE(RaidLevelTable) {
    FIELD(index);
    FIELD(lv).Means("from 1");
    FIELD(bossHP).Means("damage that beats it");
    FIELD(rewardMin).Means(means::AtLeast(0, "fewest gifts for beating it"));
    FIELD(rewardMax).Means(means::AtLeast(0, "most gifts for beating it"));
    FIELD(expire).Means("seconds that it stays");
    // A share, not a percentage: with levels weighted 60, 30 and 30, the first comes up in 60 of
    // 120 draws.
    FIELD(appearRate).Means("weight among the levels");
}

DESCRIBE(RaidRewardTable) {
    FIELD(index);
    FIELD(rewardId).Means(means::Item());
    FIELD(count).Means(means::AmountOf("rewardId"));
}

DESCRIBE(RaidBonusTable) {
    FIELD(index).Means("character level");
    FIELD(bonusLv).Means("not used: damage of one hit");
    FIELD(bonusAtt).Means("not used: damage of one hit with the bonus for its attribute");
}

DESCRIBE(RaidRankingRewardTable) {
    // The index carries data here: the row with index 1 is the reward for first place.
    FIELD(index).Means("place in the ranking");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

} // namespace game
