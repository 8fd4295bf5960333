#include "game/tables/rows/EventRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(EventRunTable) {
    FIELD(index);
    FIELD(step);
    FIELD(stage);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventBoosterTable) {
    FIELD(index).Means("1000 + level");
    FIELD(step);
    FIELD(bombCount);
    FIELD(bomb).Means(means::Block());
    FIELD(replaceFx).Means(means::Effect());
}

DESCRIBE(EventBingoRewardTable) {
    FIELD(index);
    FIELD(group).Means("bingo day");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
    FIELD(questList).Means(means::Row("QuestBaseTable"));
    FIELD(rewardBox);
}

DESCRIBE(EventWakeTable) {
    FIELD(index);
    FIELD(requireCount);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventRouletteTable) {
    FIELD(index);
    FIELD(requireCount);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventMarble) {
    FIELD(index);
    FIELD(requireCount).Means("turns");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventMarbleBoard) {
    FIELD(index);
    FIELD(cellType);
    FIELD(parameter);
    FIELD(itemId).Means(means::Item());
    FIELD(count).Means(means::AtLeast(0));
}

DESCRIBE(EventFortuneTable) {
    FIELD(index).Means("1000 + level");
    FIELD(gachaType).Means(means::Row("GachaTable", "type"));
    FIELD(rewardId).Means(means::Item());
}

DESCRIBE(EventCapsuleTable) {
    FIELD(index);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventFloristTable) {
    FIELD(index);
    FIELD(price).Means(means::PriceIn("the event's points"));
    FIELD(itemId).Means(means::Item());
    FIELD(itemCount).Means(means::AtLeast(0));
    FIELD(limitType);
    FIELD(limitCount);
}

DESCRIBE(EventMagicpotTable) {
    FIELD(index).Means(means::Row("GachaTable", "type"));
    FIELD(gachaPrice).Means(means::PriceIn("the pot's reagent"));
}

DESCRIBE(EventTreasureTable) {
    FIELD(index);
    FIELD(sort);
    FIELD(text).Means(means::Text());
    FIELD(require);
    FIELD(icon).Means(means::Sprite());
}

DESCRIBE(EventNightShiftTable) {
    FIELD(index);
    FIELD(requireCount);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventNightShiftQuestTable) {
    FIELD(index);
    FIELD(text);
    FIELD(target);
    FIELD(require);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventWaffleTable) {
    FIELD(index);
    FIELD(requireCount);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AtLeast(0));
}

DESCRIBE(EventWaffleGachaTable) {
    FIELD(index);
    FIELD(gachaPrice).Means(means::PriceIn("the event's points"));
}

DESCRIBE(EventBlockCollectTable) {
    FIELD(index);
    FIELD(blockColors);
    FIELD(eventFx).Means(means::Effect());
    FIELD(eventSprite).Means(means::Sprite());
    FIELD(placementCount);
    FIELD(spawnRate).Means("chance from 0 to 1");
}

} // namespace game
