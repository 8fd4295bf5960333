#include "server/store/Store.h"
#include "server/store/Successor.h"

namespace server {
namespace {

/// How rows come over: those that the former data have under the player ?1 are read as the player ?2's, and written.
/// A row that the backup has stays, unless it would bring a prize once more, or a name that is another's by now. One
/// that damage has left without a value is ignored.
struct Passage {
    Sql read;
    Sql write;
};

/// A save tells which mails it has opened, so all come closed. In the backup a mail may be another player's.
constexpr Passage kMails{
    "SELECT ?2, id, FALSE, IIF(isOpened, MAX(expire, unixepoch('now', '+1 day')), expire), record FROM mails "
    "WHERE userKey = ?1 AND length(record) > 0",
    "INSERT OR IGNORE INTO mails SELECT ?1, ?2, ?3, ?4, ?5 WHERE ?2 NOT IN (SELECT id FROM backupMails)"};
constexpr Passage kPurchases{"SELECT orderId, ?2, productId, time FROM purchases WHERE userKey = ?1",
                             "INSERT OR IGNORE INTO purchases VALUES (?, ?, ?, ?)"};
/// Their ids may have been given out again.
constexpr Passage kLetters{"SELECT ?2, kind, time, record FROM reports WHERE userKey = ?1 AND kind = 1 ORDER BY id",
                           "INSERT OR IGNORE INTO reports SELECT NULL, ?1, ?2, ?3, ?4 WHERE NOT EXISTS "
                           "(SELECT 1 FROM reports WHERE userKey = ?1 AND kind = ?2 AND time = ?3 AND record = ?4)"};

constexpr Passage kWaysIn[] = {
    {"SELECT ?2, type, uid FROM identities WHERE userKey = ?1", "INSERT OR IGNORE INTO identities VALUES (?, ?, ?)"},
    {"SELECT device, ?2, time FROM visits WHERE userKey = ?1", "INSERT OR IGNORE INTO visits VALUES (?, ?, ?)"}};

constexpr Passage kOthers[] = {
    {"SELECT ?2, name FROM names WHERE userKey = ?1", "REPLACE INTO names SELECT ?1, ?2 WHERE ?2 IS NOT NULL"},
    {"SELECT ?2, lastSeen, record FROM cards WHERE userKey = ?1",
     "INSERT OR IGNORE INTO cards VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET lastSeen = excluded.lastSeen, "
     "record = excluded.record"},
    {"SELECT ?2, buildingId, expected FROM productions WHERE userKey = ?1",
     "INSERT OR IGNORE INTO productions VALUES (?, ?, ?)"},
    {"SELECT ?2, season, place, trophies, avatar, name, isPaid FROM challengers WHERE userKey = ?1",
     "INSERT OR IGNORE INTO challengers VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE SET place = excluded.place, "
     "trophies = excluded.trophies, isPaid = excluded.isPaid"},
    {"SELECT ?2, day, bossKey FROM raidRewards WHERE userKey = ?1",
     "INSERT OR IGNORE INTO raidRewards VALUES (?, ?, ?)"},
    {"SELECT ?2, season FROM raidScores WHERE id = ?1 AND side = 1 AND isPaid",
     "UPDATE raidScores SET isPaid = TRUE WHERE id = ? AND side = 1 AND season = ?"}};

/// Whoever is still a player has a card.
constexpr Passage kFriends{
    "SELECT ?2, friendKey, since, sent, received, isTaken, facebook FROM friends WHERE userKey = ?1",
    "INSERT OR IGNORE INTO friends SELECT ?1, ?2, ?3, ?4, ?5, ?6, ?7 WHERE ?2 IN (SELECT userKey FROM cards)"};

std::vector<int64_t> Without(const std::set<int64_t>& players, const std::set<int64_t>& others) {
    std::vector<int64_t> rest;
    std::ranges::set_difference(players, others, std::back_inserter(rest));
    return rest;
}

} // namespace

/// Fills the successor, which begins as the backup, with what is nobody's to choose.
class Store::Heir {
public:
    Heir(Store& next, Store& former) : mNext(next), mFormer(former) {}

    TakenSince TakeAll() {
        TakenSince taken;
        mNext.mDatabase.Run("CREATE TEMP TABLE backupMails (id INTEGER PRIMARY KEY)");
        mNext.mDatabase.Run("INSERT OR IGNORE INTO backupMails SELECT id FROM mails");
        const int64_t purchases = CountPurchases();
        const std::set<int64_t> inBackup = PlayersOf(mNext);
        const std::set<int64_t> inFormer = PlayersOf(mFormer);
        taken.missing = Without(inBackup, inFormer);
        for (const int64_t player : Without(inFormer, inBackup)) taken.players += TakeNewcomer(player) ? 1 : 0;

        for (const int64_t player : PlayersOf(mNext)) {
            TakeBelongings(player, player);
            for (const Passage& passage : kOthers) Take(passage, player, player);
            const bool wasThere = inBackup.contains(player);
            if (wasThere) KeepWhatWasGranted(player);
            if (!wasThere || !HasNewWaysIn(player)) {
                for (const Passage& passage : kWaysIn) Take(passage, player, player);
            } else if (inFormer.contains(player)) {
                taken.mended.push_back(player);
            }
        }
        TakeFriends();
        for (const int64_t guest : KeysIn(mFormer, "SELECT userKey FROM reports WHERE userKey <= 0 AND kind = 1"))
            Take(kLetters, guest, guest);

        taken.purchases = CountPurchases() - purchases;
        if (const Result<> read = mFormer.Flush(); !read) taken.unread = read.Reason();
        return taken;
    }

private:
    static std::set<int64_t> KeysIn(Store& store, Sql sql) {
        std::set<int64_t> keys;
        store.mDatabase.Run(sql, {}, [&](const Database::Row& row) { keys.insert(row.Number(0)); });
        return keys;
    }

    /// What lies behind a damaged page is found from the other end.
    static std::set<int64_t> PlayersOf(Store& store) {
        std::set<int64_t> players = KeysIn(store, "SELECT userKey FROM accounts");
        players.merge(KeysIn(store, "SELECT userKey FROM accounts ORDER BY userKey DESC"));
        return players;
    }

    int64_t CountPurchases() { return mNext.mDatabase.Number("SELECT COUNT(*) FROM purchases").value_or(0); }

    void Take(const Passage& passage, int64_t from, int64_t to) {
        mFormer.mDatabase.Run(passage.read, {from, to},
                              [&](const Database::Row& row) { mNext.mDatabase.Run(passage.write, row); });
    }

    void TakeBelongings(int64_t from, int64_t to) {
        for (const Passage& passage : {kMails, kPurchases, kLetters}) Take(passage, from, to);
    }

    bool TakeNewcomer(int64_t player) {
        const std::vector<Identity> waysIn = mFormer.IdentitiesOf(player);
        const auto leadsElsewhere = [this](const Identity& identity) { return mNext.HolderOf(identity).has_value(); };
        if (!waysIn.empty() && std::ranges::all_of(waysIn, leadsElsewhere)) {
            // Somebody had begun anew, and comes back to the game that the backup has.
            TakeBelongings(player, *mNext.HolderOf(waysIn.front()));
            return false;
        }
        // Without its save an account can't be played. The device then brings all that it has.
        const std::optional<Account> account = mFormer.ReadAccount(player);
        const std::optional<AllTabs> tabs = mFormer.ReadTabs(player);
        if (!account || !tabs || !mNext.WriteTabs(player, *tabs)) return false;
        mNext.WriteAccount(*account);
        return true;
    }

    /// Players keep the identity of a device, or one that they had. Where neither is left, the server's owner has given
    /// a new one, and whoever came in by that may be somebody else.
    bool HasNewWaysIn(int64_t player) {
        const std::vector<Identity> inBackup = mNext.IdentitiesOf(player);
        return std::ranges::none_of(mFormer.IdentitiesOf(player), [&](const Identity& identity) {
            return identity.type == LoginType::DeviceID || std::ranges::count(inBackup, identity) > 0;
        });
    }

    /// Gifts that are given once came by mail, and are here again.
    void KeepWhatWasGranted(int64_t player) {
        std::optional<Account> account = mNext.ReadAccount(player);
        const std::optional<Account> since = mFormer.ReadAccount(player);
        if (!account || !since) return;
        account->usedCoupons = since->usedCoupons;
        account->hasLinkReward = since->hasLinkReward;
        account->linked = std::max(account->linked, since->linked);
        account->loginDay = since->loginDay;
        account->loginsThatDay = since->loginsThatDay;
        if (account->name != since->name) Rename(*account, *since);
        mNext.WriteAccount(*account);
    }

    /// The player has paid for the new name, and the former one may be another's.
    void Rename(Account& account, const Account& since) {
        std::optional<AllTabs> tabs = mNext.ReadTabs(account.userKey);
        if (!tabs) return;
        tabs->user.name = since.name;
        tabs->user.nameCnt = since.nameCount;
        if (!mNext.WriteTabs(account.userKey, *tabs)) return;
        account.name = since.name;
        account.nameCount = since.nameCount;
    }

    void TakeFriends() {
        for (const int64_t player : KeysIn(mNext, "SELECT userKey FROM cards")) Take(kFriends, player, player);
        mNext.mDatabase.Run(
            "DELETE FROM invitations WHERE (fromKey, toKey) IN (SELECT userKey, friendKey FROM friends)");
    }

    Store& mNext;
    Store& mFormer;
};

Result<Store> Store::MakeSuccessor(const Path& folder, const Path& backup) {
    const Path successor = SuccessorOf(folder / "players.db");
    Result<Database> source = Database::OpenToRead(backup);
    if (!source) return source.Why();
    const int64_t players = source->Number("SELECT COUNT(*) FROM accounts").value_or(0);
    if (const Result<> read = source->Commit(); !read)
        return Fail("{} is no unpacked backup: {}.", backup.string(), read.Reason());
    if (players == 0) return Fail("{} has no players.", backup.string());
    if (const Result<> copied = source->CopyTo(successor); !copied)
        return Fail("{} can't be copied: {}.", backup.string(), copied.Reason());
    return Open(successor.parent_path());
}

Result<Path> Store::Replace(const Path& folder, Store former, Store next) {
    return Database::Replace(folder / "players.db", std::move(former.mDatabase), std::move(next.mDatabase));
}

TakenSince Store::TakeSince(Store& former) {
    return Heir(*this, former).TakeAll();
}

} // namespace server
