/*
 * Deletes a player, first the account and then the traces among others.
 */
#include "server/Removal.h"

#include "server/Guilds.h"

namespace server {

// Needs only the key, so it still works when the account is gone.
void LeaveOthers(Store& store, int64_t userKey) {
    store.LeaveRankings(userKey);
    store.LeaveRaids(userKey);
    LeaveGuild(store, userKey);
    store.RemoveFromPlayers(userKey);
}

Result<std::string> RemovePlayer(Store& store, int64_t userKey) {
    const std::optional<Account> account = store.ReadAccount(userKey);
    if (!account) return Fail("There is no player {}.", userKey);
    // Put together first, as it counts records that the removal may take away.
    std::string removed =
        fmt::format("Player {}, \"{}\", is removed. Letters: {}. Friends: {}. Purchases, whose order numbers stay: {}.",
                    userKey, account->name, store.Reports(userKey, ReportKind::Inquiry).size(),
                    store.FriendsOf(userKey).size(), store.PurchasesOf(userKey).size());
    store.RemoveAccount(*account);
    LeaveOthers(store, userKey);
    return removed;
}

} // namespace server
