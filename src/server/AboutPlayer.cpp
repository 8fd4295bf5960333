/*
 * Gathers one player's account, tabs, purchases, waiting mails and sign-ins from the store into a
 * text of several lines. It only reads, and fails if the account or the tabs are missing.
 */
#include "server/AboutPlayer.h"

#include "server/Letters.h"
#include "server/StageNumber.h"
#include "server/store/Store.h"

#include <fmt/chrono.h>

namespace server {

Result<std::string> AboutPlayer(Store& store, int64_t userKey) {
    const std::optional<Account> account = store.ReadAccount(userKey);
    const std::optional<AllTabs> has = store.ReadTabs(userKey);
    if (!account || !has) return Fail("There is no player {}.", userKey);

    std::string text =
        fmt::format("Player {}, \"{}\", last seen {:%F %R} UTC\n"
                    "Has won stage {}, and has {} gold, {} diamonds, {} stars and {} hearts\n",
                    userKey, account->name, fmt::gmtime(account->lastSeen), StageNumber(has->star.finalStage),
                    has->gold.gold, has->diamond.diamond, has->star.star, has->heart.heart);
    text += "Items:";
    for (const ItemApiData& item : has->item.items) {
        // Items whose quantity has fallen to 0 are skipped. Three of item 1001 read " 3x1001";
        // with none at all the line is just "Items:".
        if (item.quantity > 0) text += fmt::format(" {}x{}", item.quantity, item.itemId);
    }
    text += '\n';
    // One line for each purchase, so a player without any gets none.
    for (const BookedPurchase& bought : store.PurchasesOf(userKey))
        text += fmt::format("Bought product {} on {:%F %R} UTC\n", bought.productId, fmt::gmtime(bought.time));
    text += fmt::format("Bought mails that wait in the mailbox: {}\n", store.CountUnopenedGoods(userKey));
    for (const Identity& identity : store.SocialIdentitiesOf(userKey))
        text += fmt::format("Signs in at {} as\n{}", EnumName(identity.type), Quoted(identity.uid));
    return text;
}

} // namespace server
