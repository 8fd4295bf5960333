/*
 * Describes the town: its buildings, the random offers of its shops, and the characters who live
 * there with their costumes and ailments. Buildings supply housing and food, characters need both,
 * and a lack of either raises their chance of an ailment. Costs and rewards name items by id, with
 * the amount in a neighbouring column.
 */
#include "game/tables/rows/TownRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(BuildingTable) {
    FIELD(index);
    // A building with three levels has three rows with one groupIndex and buildingLevel 1, 2 and
    // 3.
    FIELD(groupIndex).Means("shared by all levels of a building");
    FIELD(orderNumber).Means("place in the list of buildings, the lowest first");
    FIELD(firstBuild).Means("1: it can be built, otherwise only reached from the level before");
    FIELD(buildingLevel).Means("from 1, without a gap");
    FIELD(uICategory).Means("tab in the list of buildings; None is in no list");
    FIELD(resourceIcon).Means(means::Sprite());
    FIELD(resource).Means(means::Template("themes/world/building"));
    FIELD(size).Means("field that it takes");
    // Names a row, and so both a building and a level: if that row is level 2, a standing level 3
    // will do but level 1 won't.
    FIELD(requirementsBuilding)
        .Means(means::Saying("must stand already, at this level or above", means::Row("BuildingTable")));
    FIELD(requirementsBuilding2)
        .Means(means::Saying("will do instead of requirementsBuilding", means::Row("BuildingTable")));
    FIELD(functionType)
        .Means("what it does; ControlSad, ControlSick and ControlBoredom do nothing, and suit what is only pretty");
    // The same position means different things for different functionTypes. For ControlSleepy,
    // {500} takes off 5 percent; for House it is 500 housing.
    FIELD(baseStats).Means("House {housing}, Farm {food}, ControlHungger and ControlSleepy {chance taken off, in "
                           "10,000}, Shop {shopGroup, offers}, ShopSupport {refreshing time taken off, in 10,000}, "
                           "Fountain {shopGroup, seconds}, Vessels {seconds}");
    FIELD(buildCostType).Means(means::Item());
    // Pairs with buildCostType by position: types {10, 6} with values {500, 20} cost 500 gold and
    // 20 diamonds.
    FIELD(buildCostValue).Means(means::PriceInItemOf("buildCostType"));
    FIELD(sellType).Means("1: it can be sold");
    FIELD(sellCostType).Means(means::Item());
    FIELD(sellValue).Means(means::PriceInItemOf("sellCostType"));
    FIELD(possibleMove).Means("1: it can be moved");
    FIELD(moveCostType).Means(means::Item());
    FIELD(moveCostValue).Means(means::PriceInItemOf("moveCostType"));
    FIELD(rotation).Means("1: it can be mirrored");
    FIELD(stringName).Means(means::Text());
    FIELD(stringDesc).Means(means::Text());
}

DESCRIBE(RandomShopTable) {
    FIELD(index);
    FIELD(shopGroup).Means("what a building or a setting draws from");
    FIELD(buyType).Means(means::Item());
    FIELD(buyValue).Means(means::PriceInItemOf("buyType"));
    FIELD(typeItem).Means(means::Item());
    FIELD(valueItem).Means(means::AmountOf("typeItem"));
    // With ratings 50, 30 and 20 in one group, the first is drawn half the time.
    FIELD(rating).Means("weight within its shopGroup; below 1 it is never drawn");
}

DESCRIBE(VeriRodTable) {
    FIELD(index);
    FIELD(maxHappy).Means(means::AtLeast(1, "happiness at which its gold is ready"));
    FIELD(housePoint).Means("housing that it needs");
    FIELD(hunngerPoint).Means("food that it needs");
    // Together with maxHappy this sets the pace: 5 a time towards 100 takes 20 gains while nothing
    // slows it.
    FIELD(happyPerTic).Means("happiness that it gains in each verirodEventUpdateTime");
    FIELD(resultGold).Means(means::AtLeast(0, "gold that it gives when it is happy"));
    // A chance in 10,000 allows steps finer than a percent: 250 is 2.5 percent.
    FIELD(sickRate).Means("chance in 10,000 at each gain of happiness");
    FIELD(sadRate).Means("chance in 10,000 at each gain of happiness");
    FIELD(boredomRate).Means("chance in 10,000 at each gain of happiness");
    FIELD(hungerRate).Means("chance in 10,000 at each gain of happiness, more while the town lacks food");
    FIELD(sleepyRate).Means("chance in 10,000 at each gain of happiness, more while the town lacks housing");
    FIELD(routenumber).Means("number of the path that it walks");
}

DESCRIBE(VeriRodCostumeTable) {
    FIELD(index);
    // The name stands twice, as folder and as file: pip_straw/pip_straw is a costume for pip.
    FIELD(resource).Means("template `NAME/NAME` in characters; of a costume, NAME begins with who wears it: pip_straw");
    FIELD(resourceIcon).Means(means::Sprite());
}

DESCRIBE(VeriRodDebuffTable) {
    FIELD(index);
    FIELD(typeDebuff);
    // Taken from happyPerTic: a loss of 2 leaves 3 of 5, so reaching 100 takes 34 gains instead of
    // 20.
    FIELD(descHappyPerTic).Means("happiness that it gains less in each verirodEventUpdateTime");
    FIELD(recoveryItem).Means(means::Saying("the cure", means::Needed(means::Item())));
    FIELD(iconResouce).Means(means::Sprite());
    FIELD(name).Means(means::Text());
    FIELD(adid).Means("not used");
}

} // namespace game
