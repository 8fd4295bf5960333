/*
 * Stores accounts, saves, sign-in identities, device visits and names in SQLite. Accounts and tabs
 * are MessagePack records under the player's key, and reading them goes through one helper.
 * Identities and names lead from what a player presents to the key under which everything else is
 * found. Visits remember who played on which device, and in what order, by a counter instead of a
 * clock.
 */
#include "server/store/Store.h"
#include "engine/core/Describe.h"
#include "engine/core/MessagePack.h"
#include "engine/text/Unicode.h"

namespace server {
namespace {

/// Bytes. A player with 3,000 stages has a tenth of this.
constexpr size_t kLargestTabs = size_t{600} << 10;

// A missing row and a record that can't be decoded both come out as nullopt, so callers can't tell
// them apart.
template <class Record> std::optional<Record> Decoded(const std::optional<std::string>& bytes) {
    if (!bytes) return std::nullopt;
    Result<Record> record = FromMessagePack<Record>(*bytes);
    return record ? std::optional(std::move(*record)) : std::nullopt;
}

/// Names that look alike are one. Keyboards add signs that nobody sees, and some write "é" in two pieces.
std::string NameKey(std::string_view name) {
    // Invisible signs go first, because one between a letter and its accent would keep Composed
    // from joining the two. Case is folded before composing, so "E" with a separate accent ends as
    // the same key as "é".
    std::string seen;
    for (const char32_t codePoint : ToCodePoints(name)) {
        if (!IsInvisible(codePoint)) AppendCodePoint(seen, codePoint);
    }
    return Composed(ToLower(seen));
}

} // namespace

DESCRIBE(Account) {
    FIELD(userKey);
    FIELD(syncId);
    FIELD(writer);
    FIELD(previous);
    FIELD(changeMark);
    FIELD(formerIds);
    FIELD(formerDeeds);
    FIELD(pid);
    FIELD(name);
    FIELD(nameCount);
    FIELD(country);
    FIELD(timeZone);
    FIELD(timeGap);
    FIELD(agreesToPush);
    FIELD(agreesToNightPush);
    FIELD(lastSeen);
    FIELD(loginDay);
    FIELD(loginsThatDay);
    FIELD(linked);
    FIELD(hasLinkReward);
    FIELD(withdrawn);
    FIELD(usedCoupons);
    FIELD(heartTime);
    FIELD(heartsSent);
    FIELD(hasMetNeighbours);
    FIELD(heartRequestTime);
}

// Draws until a key has no row in accounts. Nothing is reserved by that: the key counts as taken
// only once WriteAccount has stored it.
int64_t Store::NewUserKey() {
    constexpr int64_t kLowest = 1'000'000; ///< Above the neighbours.
    constexpr int64_t kLimit = 100'000'000;
    for (;;) {
        const int64_t key = kLowest + Draw(kLimit - kLowest);
        if (!mDatabase.Number("SELECT 1 FROM accounts WHERE userKey = ?", {key})) return key;
    }
}

// Each origin has one row with its last day and a count. The same day adds one, another day starts
// again at 1: after day 10 with count 4, a call for day 10 returns 5, but one for day 11 returns
// 1. Rows of other days that the clean-up hasn't reached yet therefore do no harm.
int64_t Store::CountNewcomer(int64_t origin, int64_t day) {
    constexpr Sql kCount = "INSERT INTO newcomers VALUES (?, ?, 1) ON CONFLICT DO UPDATE SET "
                           "count = IIF(day = excluded.day, count + 1, 1), day = excluded.day RETURNING count";
    // SQLite uses no index for "!=". A day may have brought hundreds of thousands, so a few leave with each newcomer.
    mDatabase.Run("DELETE FROM newcomers WHERE origin IN "
                  "(SELECT origin FROM newcomers WHERE day < ?1 OR day > ?1 LIMIT 100)",
                  {day});
    return mDatabase.Number(kCount, {origin, day}).value_or(0);
}

std::optional<Account> Store::ReadAccount(int64_t userKey) {
    return Decoded<Account>(mDatabase.Bytes("SELECT record FROM accounts WHERE userKey = ?", {userKey}));
}

void Store::WriteAccount(const Account& account) {
    mDatabase.Run("REPLACE INTO accounts VALUES (?, ?)", {account.userKey, Blob{ToMessagePack(account)}});
}

std::optional<AllTabs> Store::ReadTabs(int64_t userKey) {
    return Decoded<AllTabs>(mDatabase.Bytes("SELECT record FROM saves WHERE userKey = ?", {userKey}));
}

// The size is checked before the database is touched, so a save that is too large returns false
// and leaves the former one in place. Exactly 614,400 bytes still pass.
bool Store::WriteTabs(int64_t userKey, const AllTabs& tabs) {
    const std::string bytes = ToMessagePack(tabs);
    if (bytes.size() > kLargestTabs) return false;
    mDatabase.Run("INSERT INTO saves VALUES (?, ?) ON CONFLICT DO UPDATE SET record = excluded.record",
                  {userKey, Blob{bytes}});
    return true;
}

std::optional<int64_t> Store::HolderOf(const Identity& identity) {
    return mDatabase.Number("SELECT userKey FROM identities WHERE type = ? AND uid = ?",
                            {static_cast<int64_t>(identity.type), identity.uid});
}

// The order is fixed, so that equal sets of identities give equal lists.
std::vector<Identity> Store::IdentitiesOf(int64_t userKey) {
    std::vector<Identity> identities;
    mDatabase.Run("SELECT type, uid FROM identities WHERE userKey = ? ORDER BY type, uid", {userKey},
                  [&](const Database::Row& row) {
                      identities.push_back({static_cast<LoginType>(row.Number(0)), std::string(row.Bytes(1))});
                  });
    return identities;
}

// Social means every type but the device's. RemoveSocialIdentities draws the same line in SQL, so
// a new type that isn't social has to be excluded in both.
std::vector<Identity> Store::SocialIdentitiesOf(int64_t userKey) {
    std::vector<Identity> identities = IdentitiesOf(userKey);
    std::erase_if(identities, [](const Identity& identity) { return identity.type == LoginType::DeviceID; });
    return identities;
}

void Store::AddIdentity(int64_t userKey, const Identity& identity) {
    mDatabase.Run("INSERT INTO identities VALUES (?, ?, ?)",
                  {userKey, static_cast<int64_t>(identity.type), identity.uid});
}

void Store::RemoveSocialIdentities(int64_t userKey) {
    mDatabase.Run("DELETE FROM identities WHERE userKey = ? AND type != ?", {userKey, kDevice});
}

void Store::AddVisit(std::string_view device, int64_t userKey) {
    // Whoever signs in with ever new ids must not fill the disk.
    constexpr int64_t kMostDevices = 300;
    const auto devices = mDatabase.Number("SELECT COUNT(*) FROM visits WHERE userKey = ?", {userKey});
    // At the limit only new devices are turned away. A known one still gets its new place in the
    // order.
    if (devices >= kMostDevices && !HasVisited(device, userKey)) return;
    // The time is a counter for each device. MAX without GROUP BY yields a row even for a new
    // device, where IFNULL makes the first visit 1. If A, B and A again play on it, A ends with 3
    // and B with 2, so LastPlayedOn returns A.
    mDatabase.Run("REPLACE INTO visits SELECT ?1, ?2, 1 + IFNULL(MAX(time), 0) FROM visits WHERE device = ?1",
                  {device, userKey});
}

bool Store::HasVisited(std::string_view device, int64_t userKey) {
    return mDatabase.Number("SELECT 1 FROM visits WHERE device = ? AND userKey = ?", {device, userKey}).has_value();
}

std::optional<int64_t> Store::LastPlayedOn(std::string_view device) {
    return mDatabase.Number("SELECT userKey FROM visits WHERE device = ? ORDER BY time DESC LIMIT 1", {device});
}

// Keeps the player's visit to this device, if there is one. Visits of other players stay.
void Store::RemoveVisitsFromElsewhere(std::string_view device, int64_t userKey) {
    mDatabase.Run("DELETE FROM visits WHERE userKey = ? AND device != ?", {userKey, device});
}

// The name must pass through NameKey here just as in ReserveName, or lookalikes would not be
// found.
std::optional<int64_t> Store::BearerOf(std::string_view name) {
    return mDatabase.Number("SELECT userKey FROM names WHERE name = ?", {NameKey(name)});
}

// Doesn't check whether somebody else bears the name. BearerOf answers that, and has to be asked
// before.
void Store::ReserveName(int64_t userKey, std::string_view name) {
    mDatabase.Run("REPLACE INTO names VALUES (?, ?)", {userKey, NameKey(name)});
}

} // namespace server
