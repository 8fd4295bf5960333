#include "game/tables/rows/TownRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(BuildingTable) {
    FIELD(index);
    FIELD(groupIndex);
    FIELD(orderNumber);
    FIELD(firstBuild);
    FIELD(buildingLevel);
    FIELD(uICategory);
    FIELD(resourceIcon).Means(means::Sprite());
    FIELD(resource).Means(means::Template("themes/world/building"));
    FIELD(size);
    FIELD(requirementsBuilding).Means(means::Row("BuildingTable"));
    FIELD(requirementsBuilding2).Means(means::Row("BuildingTable"));
    FIELD(functionType);
    FIELD(baseStats);
    FIELD(buildCostType).Means(means::Item());
    FIELD(buildCostValue).Means(means::PriceInItemOf("buildCostType"));
    FIELD(sellType);
    FIELD(sellCostType).Means(means::Item());
    FIELD(sellValue).Means(means::PriceInItemOf("sellCostType"));
    FIELD(possibleMove);
    FIELD(moveCostType).Means(means::Item());
    FIELD(moveCostValue).Means(means::PriceInItemOf("moveCostType"));
    FIELD(rotation);
    FIELD(stringName).Means(means::Text());
    FIELD(stringDesc).Means(means::Text());
}

DESCRIBE(RandomShopTable) {
    FIELD(index);
    FIELD(shopGroup);
    FIELD(buyType).Means(means::Item());
    FIELD(buyValue).Means(means::PriceInItemOf("buyType"));
    FIELD(typeItem).Means(means::Item());
    FIELD(valueItem).Means(means::AtLeast(0));
    FIELD(rating).Means("weight within its shopGroup");
}

DESCRIBE(VeriRodTable) {
    FIELD(index);
    FIELD(maxHappy).Means(means::AtLeast(1));
    FIELD(housePoint);
    FIELD(hunngerPoint);
    FIELD(happyPerTic);
    FIELD(resultGold).Means(means::AtLeast(0));
    FIELD(sickRate).Means("chance in 10,000");
    FIELD(sadRate).Means("chance in 10,000");
    FIELD(boredomRate).Means("chance in 10,000");
    FIELD(hungerRate).Means("chance in 10,000");
    FIELD(sleepyRate).Means("chance in 10,000");
    FIELD(routenumber);
}

DESCRIBE(VeriRodCostumeTable) {
    FIELD(index);
    FIELD(resource).Means("template `NAME/NAME` in characters");
    FIELD(resourceIcon).Means(means::Sprite());
}

DESCRIBE(VeriRodDebuffTable) {
    FIELD(index);
    FIELD(typeDebuff);
    FIELD(descHappyPerTic);
    FIELD(recoveryItem).Means(means::Needed(means::Item()));
    FIELD(iconResouce).Means(means::Sprite());
    FIELD(name).Means(means::Text());
    FIELD(adid);
}

} // namespace game
