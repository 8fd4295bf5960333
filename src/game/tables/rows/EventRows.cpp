/*
 * Describes the rows of the game's events: their rewards, prices, goals and boards. Many follow
 * one pattern, in which a count reached in the event earns rewardCount of the item rewardId.
 * Others point into GachaTable by its type, or name blocks to pop. The texts also carry the rules
 * that tie columns of one row together.
 */
#include "game/tables/rows/EventRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(EventRunTable) {
    FIELD(index);
    FIELD(step).Means("order along the road");
    FIELD(stage).Means("number of the stage whose clearing reaches it, from 1");
    // Both reward columns are lists that go together: {11, 12} with {5, 1} gives five of item 11
    // and one of item 12.
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventBoosterTable) {
    // Level 3 is row 1003, so a new level needs the next number and not just the next free row.
    FIELD(index).Means("1000 + level");
    FIELD(step).Means("not used");
    FIELD(bombCount).Means("blocks that are replaced");
    // With a bombCount of 3, three entries give one block of each kind, while two entries let each
    // of the three blocks become either. Adding or removing an entry can thus switch between the
    // two ways.
    FIELD(bomb).Means(means::Saying("each becomes one of these; if there are bombCount, each its own", means::Block()));
    FIELD(replaceFx).Means(means::Effect());
}

DESCRIBE(EventBingoRewardTable) {
    FIELD(index);
    FIELD(group).Means("bingo day");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
    FIELD(questList).Means(means::Saying("the quests that earn it", means::Row("QuestBaseTable")));
    // A day therefore has 3 + 3 + 1 = 7 rows, and their order decides the line: the fourth is for
    // the first column, the seventh for all nine quests. Moving a row moves its reward to another
    // line.
    FIELD(rewardBox).Means(
        "in this order a day's rewards are for its three rows, its three columns and all nine quests");
}

DESCRIBE(EventWakeTable) {
    FIELD(index);
    FIELD(requireCount).Means("how far the clock's gauge must have come; nothing moves it");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventRouletteTable) {
    FIELD(index);
    // A running total: rows at 10 and 30 lie 20 spins apart, not 30.
    FIELD(requireCount).Means("spins in the whole event");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventMarble) {
    FIELD(index);
    FIELD(requireCount).Means("laps around the board in the whole event");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventMarbleBoard) {
    FIELD(index);
    FIELD(cellType).Means("FORWARD and BACK send on, DICE gives dice; the first cell is START");
    // The sign has to fit cellType: on cell 5, FORWARD with 3 leads to cell 8, and BACK with -2 to
    // cell 3. For DICE the same column is an amount.
    FIELD(parameter).Means("cells to go on, below 0 for BACK; dice to give");
    FIELD(itemId).Means(means::Item());
    FIELD(count).Means(means::AmountOf("itemId"));
}

DESCRIBE(EventFortuneTable) {
    FIELD(index).Means("1000 + level");
    FIELD(gachaType).Means(means::Needed(means::Row("GachaTable", "type")));
    FIELD(rewardId).Means("not used");
}

DESCRIBE(EventCapsuleTable) {
    FIELD(index);
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventFloristTable) {
    FIELD(index);
    FIELD(price).Means(means::PriceIn("the event's points"));
    FIELD(itemId).Means(means::Item());
    FIELD(itemCount).Means(means::AmountOf("itemId"));
    FIELD(limitType).Means("Day: limitCount counts each day anew, otherwise for the whole event");
    // The lowest value is 1, so 0 does not stand for buying without limit.
    FIELD(limitCount).Means(means::AtLeast(1, "times that it can be bought"));
}

DESCRIBE(EventMagicpotTable) {
    // The row's own index is the type to draw from in GachaTable, so it cannot be numbered freely.
    FIELD(index).Means(means::Row("GachaTable", "type"));
    FIELD(gachaPrice).Means(means::AtLeast(1, means::PriceIn("the pot's reagent")));
}

DESCRIBE(EventTreasureTable) {
    FIELD(index).Means(means::Block());
    FIELD(sort).Means("not used");
    FIELD(text).Means(means::Text());
    FIELD(require).Means(means::AtLeast(1, "blocks to pop in the day's won stages"));
    // One name stands for three sprites: "box" also needs "box_ajar" and "box_open".
    FIELD(icon).Means(
        means::Saying("the chest while it is shut; with _ajar and _open its other looks", means::Sprite()));
}

DESCRIBE(EventNightShiftTable) {
    FIELD(index);
    FIELD(requireCount).Means("lanterns lit in the whole event");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventNightShiftQuestTable) {
    FIELD(index);
    FIELD(text).Means("not used");
    FIELD(target).Means(means::Needed(means::Block()));
    // Pairs with target by place: {30, 20} asks for 30 of the first block and 20 of the second.
    // The reward lists pair with each other and may differ in length from these two.
    FIELD(require).Means(means::AtLeast(1, "how many of each to pop in the day's won stages"));
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventWaffleTable) {
    FIELD(index);
    FIELD(requireCount).Means("draws in the whole event");
    FIELD(rewardId).Means(means::Item());
    FIELD(rewardCount).Means(means::AmountOf("rewardId"));
}

DESCRIBE(EventWaffleGachaTable) {
    FIELD(index).Means(means::Row("GachaTable", "type"));
    FIELD(gachaPrice).Means(means::AtLeast(1, means::PriceIn("the event's points")));
}

DESCRIBE(EventBlockCollectTable) {
    FIELD(index);
    FIELD(blockColors).Means("blocks that can carry a mark");
    FIELD(eventFx).Means("not used");
    FIELD(eventSprite).Means(means::Sprite());
    FIELD(placementCount).Means("marks when the board starts");
    // Applies to blocks that arrive during play: at 0.25 about one new block in four has a mark,
    // on top of the placementCount from the start.
    FIELD(spawnRate).Means("chance from 0 to 1 that a new block has one");
}

} // namespace game
