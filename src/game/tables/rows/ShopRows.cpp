/*
 * Describes a shop offer: where it is listed, what it grants, what it costs and how often it can
 * be bought. Several columns make sense only beside another one, such as price beside moneyType or
 * limitCount beside limitType.
 */
#include "game/tables/rows/ShopRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(ShopTable) {
    FIELD(index);
    FIELD(tab).Means("1 diamonds, 2 gold, 3 hearts, 5 packages, 7 ad removal, 101 to 103 helpers before a stage, 104 "
                     "to 106 helpers in it, 0 none");
    FIELD(onSale).Means("1: it is offered");
    FIELD(sort).Means("the highest stands first in its tab");
    FIELD(name).Means(means::Text());
    FIELD(desc).Means(means::Text());
    FIELD(shopIcon).Means(means::Sprite());
    FIELD(itemId).Means(means::Item());
    FIELD(itemCount).Means(means::AtLeast(1, means::AmountOf("itemId")));
    // Added to the count, not a percentage: itemCount 100 with bonus 10 gives 110.
    FIELD(bonus).Means(means::AtLeast(0, "on top of itemCount"));
    FIELD(moneyType).Means(means::Saying("7 is an advertisement, 9 money", means::Item()));
    // The unit changes with moneyType: 199 is 1.99 in money when that is 9, but 199 diamonds when
    // it is 6.
    FIELD(price).Means(means::Saying("money in cents", means::PriceInItemOf("moneyType")));
    FIELD(limitType).Means("period for limitCount");
    FIELD(limitCount).Means("purchases in one period");
    // Refers to a row of this same table, so offers can form a chain.
    FIELD(nextItem).Means(means::Saying("offered once the limit is reached", means::Row("ShopTable")));
    FIELD(productId_i).Means("product id in the iOS store, or 0");
    FIELD(productId_g).Means("product id in the Android store, or 0");
    FIELD(productId_s).Means("not used");
    FIELD(package).Means("1: itemId is a package, with a row in package.csv");
    FIELD(promotionType).Means("0 none, 1 a tag \"+10%\", 2 a tag \"-10%\"");
    FIELD(promotionValue).Means("percent on its tag");
    FIELD(cooltime).Means("seconds until it can be had again");
}

} // namespace game
