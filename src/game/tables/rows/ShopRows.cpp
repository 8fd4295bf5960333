#include "game/tables/rows/ShopRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(ShopTable) {
    FIELD(index);
    FIELD(tab).Means("shop tab");
    FIELD(onSale);
    FIELD(sort);
    FIELD(name).Means(means::Text());
    FIELD(desc).Means(means::Text());
    FIELD(shopIcon).Means(means::Sprite());
    FIELD(itemId).Means(means::Item());
    FIELD(itemCount).Means(means::AtLeast(1));
    FIELD(bonus).Means(means::AtLeast(0));
    FIELD(moneyType).Means(means::Item());
    FIELD(price).Means(means::PriceInItemOf("moneyType"));
    FIELD(limitType);
    FIELD(limitCount);
    FIELD(nextItem).Means(means::Row("ShopTable"));
    FIELD(productId_i).Means("product id in the iOS store, or 0");
    FIELD(productId_g).Means("product id in the Android store, or 0");
    FIELD(productId_s);
    FIELD(package);
    FIELD(promotionType);
    FIELD(promotionValue);
    FIELD(cooltime);
}

} // namespace game
