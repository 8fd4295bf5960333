/*
 * Defines the tables that the store's methods share, and opens, commits and groups the work on
 * them. Open and OpenFormer hand the schema to the database, while OpenToRead goes without. Its
 * statements can meet a file that already has the tables, since they create only what is absent; a
 * column changed here would therefore not change an existing table. Many inserts give their values
 * by position, so the order of columns must match them. Once open, a store works through its one
 * database: changes are made by the other methods, may be undone as a group by Attempt, and are
 * committed by Flush.
 */
#include "server/store/Store.h"

namespace server {
namespace {

// Each `record` is a described record in MessagePack.
constexpr Sql kSchema = R"(
    BEGIN;
    CREATE TABLE IF NOT EXISTS accounts (userKey INTEGER PRIMARY KEY, record BLOB NOT NULL);
    CREATE TABLE IF NOT EXISTS saves (userKey INTEGER PRIMARY KEY, record BLOB NOT NULL);
    CREATE TABLE IF NOT EXISTS newcomers (origin INTEGER PRIMARY KEY, day INTEGER NOT NULL, count INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS newcomersByDay ON newcomers (day);
    CREATE TABLE IF NOT EXISTS names (userKey INTEGER PRIMARY KEY, name TEXT NOT NULL UNIQUE);
    CREATE TABLE IF NOT EXISTS identities (
        userKey INTEGER, type INTEGER, uid TEXT, PRIMARY KEY (userKey, type, uid), UNIQUE (type, uid)) WITHOUT ROWID;
    -- Who has played on a device. `time` counts the device's logins, since several may come in one second.
    CREATE TABLE IF NOT EXISTS visits (
        device TEXT, userKey INTEGER, time INTEGER NOT NULL, PRIMARY KEY (device, userKey)) WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS visitsOfPlayer ON visits (userKey);
    -- `isOpened` is 0 for what lies in the mailbox, 1 for what the last change has opened, and then a Unix time.
    CREATE TABLE IF NOT EXISTS mails (
        userKey INTEGER, id INTEGER, isOpened INTEGER NOT NULL, expire INTEGER NOT NULL, record BLOB NOT NULL,
        PRIMARY KEY (userKey, id)) WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS openedMails ON mails (userKey, id) WHERE isOpened != 0;
    CREATE TABLE IF NOT EXISTS reports (
        id INTEGER PRIMARY KEY, userKey INTEGER NOT NULL, kind INTEGER NOT NULL, time INTEGER NOT NULL,
        record BLOB NOT NULL);
    CREATE INDEX IF NOT EXISTS reportsOfPlayer ON reports (userKey, kind);
    CREATE TABLE IF NOT EXISTS purchases (
        orderId TEXT PRIMARY KEY, userKey INTEGER NOT NULL, productId INTEGER NOT NULL, time INTEGER NOT NULL)
        WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS purchasesOfPlayer ON purchases (userKey);
    CREATE TABLE IF NOT EXISTS productions (
        userKey INTEGER, buildingId INTEGER, expected INTEGER NOT NULL, PRIMARY KEY (userKey, buildingId)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS challengers (
        userKey INTEGER, season INTEGER, place INTEGER NOT NULL, trophies INTEGER NOT NULL, avatar INTEGER NOT NULL,
        name TEXT NOT NULL, isPaid INTEGER NOT NULL, PRIMARY KEY (userKey, season)) WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS challengersByPlace ON challengers (season, place, userKey);
    CREATE TABLE IF NOT EXISTS cards (userKey INTEGER PRIMARY KEY, lastSeen INTEGER NOT NULL, record BLOB NOT NULL);
    CREATE INDEX IF NOT EXISTS cardsByLastSeen ON cards (lastSeen);
    CREATE TABLE IF NOT EXISTS friends (
        userKey INTEGER, friendKey INTEGER, since INTEGER NOT NULL, sent INTEGER NOT NULL, received INTEGER NOT NULL,
        isTaken INTEGER NOT NULL, facebook INTEGER NOT NULL, PRIMARY KEY (userKey, friendKey)) WITHOUT ROWID;
    -- The heart before the one in `friends`, if it still waited when that came.
    CREATE TABLE IF NOT EXISTS earlierHearts (
        userKey INTEGER, friendKey INTEGER, received INTEGER NOT NULL, isTaken INTEGER NOT NULL,
        PRIMARY KEY (userKey, friendKey)) WITHOUT ROWID;
    CREATE TRIGGER IF NOT EXISTS friendLeft AFTER DELETE ON friends BEGIN
        DELETE FROM earlierHearts WHERE userKey = OLD.userKey AND friendKey = OLD.friendKey;
    END;
    -- So that nobody sends two hearts a day by making the same friend twice.
    CREATE TABLE IF NOT EXISTS formerFriends (
        userKey INTEGER, friendKey INTEGER, sent INTEGER NOT NULL, PRIMARY KEY (userKey, friendKey)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS invitations (
        fromKey INTEGER, toKey INTEGER, time INTEGER NOT NULL, expire INTEGER NOT NULL, isSocial INTEGER NOT NULL,
        PRIMARY KEY (fromKey, toKey)) WITHOUT ROWID;
    DROP INDEX IF EXISTS invitationsTo; -- It led through all that had expired.
    CREATE INDEX IF NOT EXISTS invitationsByExpiry ON invitations (toKey, expire);
    CREATE TABLE IF NOT EXISTS guilds (
        id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT NOT NULL UNIQUE, members INTEGER NOT NULL, record BLOB NOT NULL);
    CREATE INDEX IF NOT EXISTS guildsByMembers ON guilds (members);
    CREATE TABLE IF NOT EXISTS guildPlaces (
        userKey INTEGER PRIMARY KEY, guildId INTEGER NOT NULL, isMember INTEGER NOT NULL, since INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS guildPlacesIn ON guildPlaces (guildId, isMember, since);
    CREATE TABLE IF NOT EXISTS guildLines (
        id INTEGER PRIMARY KEY, guildId INTEGER NOT NULL, userKey INTEGER NOT NULL, time INTEGER NOT NULL,
        record BLOB NOT NULL);
    CREATE INDEX IF NOT EXISTS guildLinesIn ON guildLines (guildId);
    CREATE INDEX IF NOT EXISTS guildLinesOf ON guildLines (userKey);
    CREATE TABLE IF NOT EXISTS raidHits (
        bossKey INTEGER, userKey INTEGER, damage INTEGER NOT NULL, PRIMARY KEY (bossKey, userKey)) WITHOUT ROWID;
    CREATE TABLE IF NOT EXISTS raidRewards (
        userKey INTEGER, day INTEGER, bossKey INTEGER NOT NULL, PRIMARY KEY (userKey, day)) WITHOUT ROWID;
    -- A place is the points, negative, so that the best come first.
    CREATE TABLE IF NOT EXISTS raidScores (
        season INTEGER, side INTEGER, id INTEGER, guildId INTEGER NOT NULL, place INTEGER NOT NULL,
        isPaid INTEGER NOT NULL, isTold INTEGER NOT NULL, PRIMARY KEY (id, side, season)) WITHOUT ROWID;
    CREATE INDEX IF NOT EXISTS raidScoresByPlace ON raidScores (season, side, place, id);
    COMMIT;)";

} // namespace

// The result is either a store that owns the opened database or the reason why it could not be
// opened. The seed is the caller's to choose here, while the two other ways to open pass 0.
Result<Store> Store::Open(const Path& folder, Damaged damaged, uint64_t seed) {
    // An empty folder must give an empty path. Joined with the file name it would become a plain
    // players.db, which means a file in the working directory.
    Result<Database> database = Database::Open(folder.empty() ? Path() : folder / "players.db", kSchema, damaged);
    if (!database) return database.Why();
    return Store(std::move(*database), seed);
}

// Passes no schema, so the tables have to be in the file already; a query for one that is absent
// has nothing to read.
Result<Store> Store::OpenToRead(const Path& folder) {
    Result<Database> database = Database::OpenToRead(folder / "players.db");
    if (!database) return database.Why();
    return Store(std::move(*database), 0);
}

// Opens the store from which a successor takes what came since the backup. Unlike OpenToRead it
// passes the schema too, since that work reads tables that an older file may lack.
Result<Store> Store::OpenFormer(const Path& folder) {
    Result<Database> database = Database::OpenFormer(folder / "players.db", kSchema);
    if (!database) return database.Why();
    return Store(std::move(*database), 0);
}

// Most methods here return no error of their own, so this result is where a caller learns of one.
// TakeAll relies on that: it flushes the former store after its reads, and reports players as
// missing only if this succeeds.
Result<> Store::Flush() {
    return mDatabase.Commit();
}

// Runs work as a group whose changes to the database stay together or go together, by whether it
// returns true. What work has changed in memory is not undone. SQLite takes the innermost
// savepoint of a name, so attempts may be nested. A COMMIT would end the savepoint, so work must
// not flush.
void Store::Attempt(const std::function<bool()>& work) {
    mDatabase.Run("SAVEPOINT attempt");
    if (!work()) mDatabase.Run("ROLLBACK TO attempt");
    // Needed in both cases: ROLLBACK TO undoes the changes but leaves the savepoint open.
    mDatabase.Run("RELEASE attempt");
}

// Gives a number from 1 to limit - 1, so 0 and the limit itself never come. The limit must be at
// least 2, because 1 would divide by zero.
int64_t Store::Draw(int64_t limit) {
    // With a limit of 10 the remainder by 9 is 0 to 8, and the added 1 makes it 1 to 9. The
    // division is unsigned, so a large random value can't yield a negative remainder.
    return 1 + static_cast<int64_t>(mRandom.Next() % static_cast<uint64_t>(limit - 1));
}

} // namespace server
