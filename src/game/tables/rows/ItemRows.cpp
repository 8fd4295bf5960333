/*
 * Describes items and three tables that build on them. Draws, packages and avatars refer to items
 * by id, so an item's name and icon are kept in one place, its own row.
 */
#include "game/tables/rows/ItemRows.h"

#include "engine/core/Describe.h"
#include "game/tables/Meaning.h"

namespace game {

DESCRIBE(ItemTable) {
    FIELD(index);
    FIELD(invenType).Means("0 goods, 1 costume, 2 item, 3 ad removal");
    FIELD(name).Means(means::Text());
    FIELD(desc).Means(means::Text());
    // Lets several items share one stock: if items 2001 and 2002 both have baseId 2001, gaining
    // either raises the count of 2001.
    FIELD(baseId).Means(means::Saying("it is kept and counted as that one", means::Needed(means::Item())));
    FIELD(show).Means("0: lists of costumes leave it out");
    FIELD(limitType).Means("1: it lasts for limitTime");
    FIELD(limitTime).Means("seconds");
    FIELD(icon).Means(means::Sprite());
    FIELD(iconlist).Means("not used");
    FIELD(sortTop).Means("not used");
    FIELD(timeCheck).Means("1: limitTime goes by the server's clock");
    FIELD(getAll).Means("0: collecting all at once leaves it out");
    FIELD(package).Means("1: it is a package, with a row in package.csv");
}

DESCRIBE(GachaTable) {
    FIELD(index);
    FIELD(type).Means("what an event or a chest draws from");
    // Compared only with rows of the same type: weights 30 and 10 give chances of 3 in 4 and 1 in
    // 4.
    FIELD(probability).Means("weight within its type; below 1 it is never drawn");
    FIELD(itemId).Means(means::Item());
    FIELD(count).Means(means::AmountOf("itemId"));
}

DESCRIBE(PackageTable) {
    FIELD(index);
    FIELD(content).Means(means::Item());
    // Goes with content by position: content {5, 6} with count {3, 100} grants 3 hearts and 100
    // diamonds.
    FIELD(count).Means(means::AmountOf("content"));
    FIELD(shopImg).Means(means::Sprite());
}

DESCRIBE(AvatarTable) {
    FIELD(index).Means(means::Saying("its icon is the picture", means::Item()));
    FIELD(name).Means(means::Text());
    FIELD(profileGameImg).Means("not used");
}

} // namespace game
