#include "server/store/Store.h"
#include "server/store/Successor.h"

namespace server {
namespace {

/// How rows come over: those that the former data have under the player ?1 are read as the player ?2's, and written.
/// One that damage has left without a value is ignored.
struct Passage {
    Sql read;
    Sql write;
};

/// A mail may have been moved since: it stays where the backup has it.
constexpr Sql kAddMail =
    "INSERT OR IGNORE INTO mails SELECT ?1, ?2, ?3, ?4, ?5 WHERE ?2 NOT IN (SELECT id FROM backupMails)";

/// What is nobody's to choose. A row that the backup has stays, unless it would bring a prize once more.
constexpr Passage kBelongings[] = {
    // A save tells which mails it has opened, and the backup's knows none of these.
    {"SELECT ?2, id, FALSE, IIF(isOpened, MAX(expire, unixepoch('now', '+1 day')), expire), record FROM mails "
     "WHERE userKey = ?1 AND length(record) > 0",
     kAddMail},
    {"SELECT orderId, ?2, productId, time FROM purchases WHERE userKey = ?1",
     "INSERT OR IGNORE INTO purchases VALUES (?, ?, ?, ?)"},
    {"SELECT ?2, buildingId, expected FROM productions WHERE userKey = ?1",
     "INSERT OR IGNORE INTO productions VALUES (?, ?, ?)"},
    {"SELECT ?2, season, place, trophies, avatar, name, isPaid FROM challengers WHERE userKey = ?1",
     "INSERT OR IGNORE INTO challengers VALUES (?, ?, ?, ?, ?, ?, ?) ON CONFLICT DO UPDATE SET place = excluded.place, "
     "trophies = excluded.trophies, isPaid = excluded.isPaid"},
    {"SELECT ?2, day, bossKey FROM raidRewards WHERE userKey = ?1",
     "INSERT OR IGNORE INTO raidRewards VALUES (?, ?, ?)"},
    {"SELECT ?2, season FROM raidScores WHERE id = ?1 AND side = 1 AND isPaid",
     "UPDATE raidScores SET isPaid = TRUE WHERE id = ? AND side = 1 AND season = ?"},
    // Letters, whose ids may have been given out again.
    {"SELECT ?2, kind, time, record FROM reports WHERE userKey = ?1 AND kind = 1 ORDER BY id",
     "INSERT OR IGNORE INTO reports SELECT NULL, ?1, ?2, ?3, ?4 WHERE NOT EXISTS "
     "(SELECT 1 FROM reports WHERE userKey = ?1 AND kind = ?2 AND time = ?3 AND record = ?4)"}};

constexpr Sql kReadIdentities = "SELECT ?2, type, uid FROM identities WHERE userKey = ?1";
constexpr Passage kVisits{
    "SELECT device, ?2, time FROM visits WHERE userKey = ?1",
    "INSERT OR IGNORE INTO visits VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET time = MAX(time, excluded.time)"};

/// Between games that the backup has, a way in leads where it led last.
constexpr Passage kWaysIn[] = {
    {kReadIdentities,
     "INSERT OR IGNORE INTO identities VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET userKey = excluded.userKey"},
    kVisits};

/// What goes with the save of who came since. Their ways into a game of the backup lead there again.
constexpr Passage kNewcomers[] = {
    {"SELECT ?2, id, isOpened, expire, record FROM mails WHERE userKey = ?1", kAddMail},
    {kReadIdentities, "INSERT OR IGNORE INTO identities VALUES (?, ?, ?)"},
    kVisits,
    {"SELECT ?2, lastSeen, record FROM cards WHERE userKey = ?1", "INSERT OR IGNORE INTO cards VALUES (?, ?, ?)"}};

/// Whoever is still a player has a card.
constexpr Passage kFriends[] = {
    {"SELECT ?2, friendKey, since, sent, received, isTaken, facebook FROM friends WHERE userKey = ?1",
     "INSERT OR IGNORE INTO friends SELECT ?1, userKey, ?3, ?4, ?5, ?6, ?7 FROM cards "
     "WHERE userKey = IFNULL((SELECT game FROM returned WHERE begunAnew = ?2), ?2) AND userKey != ?1"}};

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
        mNext.mDatabase.Run("CREATE TEMP TABLE returned (begunAnew INTEGER PRIMARY KEY, game INTEGER)");
        const int64_t purchases = CountPurchases();
        const std::set<int64_t> inBackup = PlayersOf(mNext);
        std::set<int64_t> inFormer = PlayersOf(mFormer);
        const bool hasLostAll = Without(inBackup, inFormer).size() == inBackup.size();
        for (const int64_t player : Without(inFormer, inBackup)) {
            if (const std::optional<int64_t> game = GameBefore(player)) {
                TakeBelongings(player, *game);
                mNext.mDatabase.Run("INSERT INTO returned VALUES (?, ?)", {player, *game});
                inFormer.insert(*game);
            } else if (TakeNewcomer(player)) {
                ++taken.players;
            }
        }
        for (const int64_t player : inBackup) {
            if (HasOnlyNewWaysIn(player)) taken.mended.push_back(player);
            else Take(kWaysIn, player, player);
        }
        for (const int64_t player : PlayersOf(mNext)) TakeBelongings(player, player);
        TakeFriends();
        // Letters of guests, and receipts of players who were removed.
        for (const int64_t nobody : KeysIn(mFormer, "SELECT userKey FROM reports WHERE userKey <= 0 AND kind = 1 "
                                                    "UNION SELECT userKey FROM purchases WHERE userKey <= 0"))
            Take(kBelongings, nobody, nobody);

        taken.purchases = CountPurchases() - purchases;
        if (const Result<> read = mFormer.Flush(); !read) taken.unread = read.Reason();
        else if (!hasLostAll) taken.missing = Without(inBackup, inFormer);
        return taken;
    }

private:
    static std::set<int64_t> KeysIn(Store& store, Sql sql) {
        std::set<int64_t> keys;
        store.mDatabase.Run(sql, {}, [&](const Database::Row& row) { keys.insert(row.Number(0)); });
        return keys;
    }

    /// What lies behind a damaged page is found from the other end, and who stood there by their ways in.
    static std::set<int64_t> PlayersOf(Store& store) {
        std::set<int64_t> players = KeysIn(store, "SELECT userKey FROM accounts");
        players.merge(KeysIn(store, "SELECT userKey FROM accounts ORDER BY userKey DESC"));
        players.merge(KeysIn(store, "SELECT userKey FROM identities"));
        return players;
    }

    int64_t CountPurchases() {
        return mNext.mDatabase.Number("SELECT COUNT(*) FROM purchases WHERE userKey > 0").value_or(0);
    }

    void Take(std::span<const Passage> passages, int64_t from, int64_t to) {
        for (const auto& [read, write] : passages)
            mFormer.mDatabase.Run(read, {from, to}, [&](const Database::Row& row) { mNext.mDatabase.Run(write, row); });
    }

    void TakeBelongings(int64_t from, int64_t to) {
        Take(kBelongings, from, to);
        KeepWhatWasGranted(from, to);
    }

    /// Whoever had begun anew comes back to the game that the backup has: that of their sign-in name, which stands
    /// last, if their device had another.
    std::optional<int64_t> GameBefore(int64_t newcomer) {
        std::optional<int64_t> game;
        for (const Identity& identity : mFormer.IdentitiesOf(newcomer)) {
            game = mNext.HolderOf(identity);
            if (!game) break;
        }
        return game;
    }

    /// Without its save an account can't be played. The device then brings all that it has.
    bool TakeNewcomer(int64_t player) {
        const std::optional<Account> account = mFormer.ReadAccount(player);
        const std::optional<AllTabs> tabs = mFormer.ReadTabs(player);
        if (!account || !tabs || !mNext.WriteTabs(player, *tabs)) return false;
        mNext.WriteAccount(*account);
        mNext.ReserveName(player, account->name);
        Take(kNewcomers, player, player);
        return true;
    }

    /// Players keep the identity of a device, or one that they had. Where neither is left, the server's owner has given
    /// a new one, and whoever came in by that may be somebody else.
    bool HasOnlyNewWaysIn(int64_t player) {
        const std::vector<Identity> inBackup = mNext.IdentitiesOf(player);
        const std::vector<Identity> inFormer = mFormer.IdentitiesOf(player);
        return !inFormer.empty() && std::ranges::none_of(inFormer, [&](const Identity& identity) {
            return identity.type == LoginType::DeviceID || std::ranges::count(inBackup, identity) > 0;
        });
    }

    /// Gifts that are given once came by mail, and are here again.
    void KeepWhatWasGranted(int64_t from, int64_t to) {
        std::optional<Account> account = mNext.ReadAccount(to);
        const std::optional<Account> since = mFormer.ReadAccount(from);
        if (!account || !since) return;
        for (const int coupon : since->usedCoupons) {
            if (std::ranges::count(account->usedCoupons, coupon) == 0) account->usedCoupons.push_back(coupon);
        }
        account->hasLinkReward |= since->hasLinkReward;
        account->linked = std::max(account->linked, since->linked);
        account->loginDay = since->loginDay;
        account->loginsThatDay = since->loginsThatDay;
        if (since->nameCount > account->nameCount) Rename(*account, *since);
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
        mNext.ReserveName(account.userKey, account.name);
        std::optional<PlayerCard> card = mNext.ReadCard(account.userKey);
        if (!card) return;
        card->name = account.name;
        mNext.WriteCard(*card);
    }

    void TakeFriends() {
        mNext.mDatabase.Run("SELECT userKey, userKey FROM cards UNION SELECT * FROM returned", {},
                            [this](const Database::Row& row) { Take(kFriends, row.Number(0), row.Number(1)); });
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
