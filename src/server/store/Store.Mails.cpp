/*
 * Stores mails and tracks which were opened. In `isOpened` 0 is unopened, 1 is opened in the
 * current change, and anything greater is the Unix time since which the opening is settled.
 * OpenMail sets 1; then ReturnLastOpened takes it back, or BeginChange settles it before the next
 * change. SetOpenedMails brings the table in line with the list in a save. A row with an empty
 * record stands for a mail of which only the id is known.
 */
#include "server/store/Store.h"
#include "engine/core/Describe.h"
#include "engine/core/MessagePack.h"
#include "game/protocol/MailBodies.h"

#include <fmt/ranges.h>

namespace server {
namespace {

/// As it is stored. Former versions of the server skip what they don't know.
struct StoredMail : Mail {
    // Only PackageIn reads this. Mailbox and OpenMail decode the same bytes as a plain Mail.
    std::optional<PackageTable> package;

    DESCRIBED(StoredMail, Mail);
};

/// Ids begin with the time of arrival, by which the mailbox is sorted.
constexpr int64_t kMailsPerSecond = 1'000'000'000;
constexpr int64_t kOpenedSeconds = 60 * kDaySeconds;

/// Those ids that the others lack, as `json_each` takes them: a statement for each would hold up all players.
std::string ListWithout(std::span<const int64_t> ids, std::span<const int64_t> others) {
    // Both lists must be in ascending order, or set_difference gives wrong results. From 1, 2, 5
    // without 2 it makes "[1,5]". Nothing left gives "[]", for which json_each yields no rows.
    std::vector<int64_t> rest;
    std::ranges::set_difference(ids, others, std::back_inserter(rest));
    return fmt::format("[{}]", fmt::join(rest, ","));
}

} // namespace

DESCRIBE(StoredMail) {
    FIELD(package);
}

Mail Store::AddMail(int64_t userKey, Mail mail, const PackageTable* package) {
    // A mail that arrived at 1,700,000,000 gets an id from 1,700,000,000 times a billion upwards.
    // The lowest time is taken as 1, so a new id can't be 0, which means that there is none yet.
    if (mail.id == 0) mail.id = std::max<int64_t>(mail.arrived, 1) * kMailsPerSecond + Draw(kMailsPerSecond);
    // A mail that is already there stays untouched. If just its id was kept, the content is filled
    // in, but `isOpened` remains, so a mail that was opened before doesn't come back as new.
    constexpr Sql kAdd = "INSERT INTO mails VALUES (?, ?, FALSE, ?, ?) ON CONFLICT DO UPDATE "
                         "SET expire = excluded.expire, record = excluded.record WHERE length(record) = 0";
    const StoredMail stored{mail, package ? std::optional(*package) : std::nullopt};
    mDatabase.Run(kAdd, {userKey, mail.id, mail.expire, Blob{ToMessagePack(stored)}});
    return mail;
}

std::optional<PackageTable> Store::PackageIn(int64_t userKey, int64_t mailId) {
    const std::optional<std::string> record =
        mDatabase.Bytes("SELECT record FROM mails WHERE userKey = ? AND id = ?", {userKey, mailId});
    Result<StoredMail> mail = record ? FromMessagePack<StoredMail>(*record) : Failure();
    return mail ? std::move(mail->package) : std::nullopt;
}

std::vector<Mail> Store::Mailbox(int64_t userKey, int64_t now) {
    constexpr Sql kList =
        "SELECT record, expire FROM mails WHERE userKey = ? AND NOT isOpened AND expire BETWEEN ? AND ? "
        "ORDER BY id LIMIT ?";
    std::vector<Mail> mails;
    // Fills only the room that is left, so the first call has precedence. Once the box is full,
    // the limit is 0 and the second call adds nothing.
    const auto add = [&](int64_t earliestExpiry, int64_t latestExpiry) {
        const int64_t room = kMostMails - std::ssize(mails);
        mDatabase.Run(kList, {userKey, earliestExpiry, latestExpiry, room}, [&](const Database::Row& row) {
            Result<Mail> mail = FromMessagePack<Mail>(row.Bytes(0));
            if (!mail) return;
            // The column overrules the record, because returning a mail prolongs only the column.
            mail->expire = row.Number(1);
            mails.push_back(std::move(*mail));
        });
    };
    // Only what was paid for never expires.
    add(kMailNeverExpires, std::numeric_limits<int64_t>::max());
    // The upper bound ends just below the first call's range, so no mail is listed twice. One that
    // expires right now is still shown, and OpenMail still accepts it.
    add(now, kMailNeverExpires - 1);
    return mails;
}

// A row that keeps only an id doesn't count.
bool Store::HasMail(int64_t userKey, int64_t mailId) {
    constexpr Sql kFind = "SELECT 1 FROM mails WHERE userKey = ? AND id = ? AND length(record) > 0";
    return mDatabase.Number(kFind, {userKey, mailId}).has_value();
}

// Counts opened ones too, unlike CountUnopenedGoods.
int64_t Store::CountGoods(int64_t userKey) {
    return mDatabase
        .Number("SELECT COUNT(*) FROM mails WHERE userKey = ? AND expire >= ?", {userKey, kMailNeverExpires})
        .value_or(0);
}

int64_t Store::CountUnopenedGoods(int64_t userKey) {
    return mDatabase
        .Number("SELECT COUNT(*) FROM mails WHERE userKey = ? AND NOT isOpened AND expire >= ?",
                {userKey, kMailNeverExpires})
        .value_or(0);
}

std::optional<Mail> Store::OpenMail(int64_t userKey, int64_t mailId, int64_t now) {
    // Check and mark are one statement, so a second attempt finds no row and can't hand out the
    // content again.
    constexpr Sql kOpen =
        "UPDATE mails SET isOpened = TRUE WHERE userKey = ? AND id = ? AND NOT isOpened AND expire >= ? "
        "RETURNING record";
    const std::optional<std::string> record = mDatabase.Bytes(kOpen, {userKey, mailId, now});
    if (!record) return std::nullopt;
    Result<Mail> mail = FromMessagePack<Mail>(*record);
    return mail ? std::optional(std::move(*mail)) : std::nullopt;
}

// Turns every 1 into a time, which puts earlier openings out of the reach of ReturnLastOpened.
void Store::BeginChange(int64_t userKey, int64_t now) {
    mDatabase.Run("UPDATE mails SET isOpened = ? WHERE userKey = ? AND isOpened = 1", {now, userKey});
}

// Returned mails last at least another day, or they might have expired meanwhile. MAX never
// shortens a longer time.
void Store::ReturnLastOpened(int64_t userKey, int64_t now) {
    mDatabase.Run("UPDATE mails SET isOpened = 0, expire = MAX(expire, ?) WHERE userKey = ? AND isOpened = 1",
                  {now + kDaySeconds, userKey});
}

// `opened` must be in ascending order, like the result of OpenedMails, for the comparison and for
// ListWithout. The returned list can differ from it, so callers should go on with the result.
std::vector<int64_t> Store::SetOpenedMails(int64_t userKey, const std::vector<int64_t>& opened, int64_t now) {
    const std::vector<int64_t> kept = OpenedMails(userKey);
    if (kept == opened) return kept;
    constexpr size_t kMost = 10'000; ///< More than anybody opens in the time for which they are kept.
    // Ids grow with the time of arrival, so the last ones are the newest.
    const auto latest = std::span(opened).last(std::min(opened.size(), kMost));
    const std::string closed = ListWithout(kept, latest);
    const std::string added = ListWithout(latest, kept);

    // One that this server has lost is kept by its id alone, since the package that it came in may be back. What is
    // older was deleted, and leaves the save by that.
    mDatabase.Run(
        "DELETE FROM mails WHERE userKey = ? AND length(record) = 0 AND id IN (SELECT value FROM json_each(?))",
        {userKey, closed});
    // What this server holds as opened but the save doesn't list becomes unopened again, with at
    // least a day left to open it.
    mDatabase.Run("UPDATE mails SET isOpened = 0, expire = MAX(expire, ?) "
                  "WHERE userKey = ? AND id IN (SELECT value FROM json_each(?))",
                  {now + kDaySeconds, userKey, closed});
    // The mark is a time and not 1, so ReturnLastOpened doesn't undo what the save has settled.
    mDatabase.Run("UPDATE mails SET isOpened = ? WHERE userKey = ? AND id IN (SELECT value FROM json_each(?))",
                  {now, userKey, added});
    // Adds the ids that have no row yet; OR IGNORE passes over those just updated. The bound is
    // the first possible id of the oldest second that is still kept, so older ones aren't added.
    mDatabase.Run("INSERT OR IGNORE INTO mails SELECT ?, value, ?, ?, x'' FROM json_each(?) WHERE value >= ?",
                  {userKey, now, now, added, (now - kOpenedSeconds + 1) * kMailsPerSecond});
    return OpenedMails(userKey);
}

// Includes openings of the current change as well as settled ones. SetOpenedMails relies on the
// order.
std::vector<int64_t> Store::OpenedMails(int64_t userKey) {
    std::vector<int64_t> ids;
    mDatabase.Run("SELECT id FROM mails WHERE userKey = ? AND isOpened != 0 ORDER BY id", {userKey},
                  [&](const Database::Row& row) { ids.push_back(row.Number(0)); });
    return ids;
}

void Store::DeleteMail(int64_t userKey, int64_t mailId) {
    mDatabase.Run("DELETE FROM mails WHERE userKey = ? AND id = ?", {userKey, mailId});
}

void Store::DeleteOldMails(int64_t userKey, int64_t now) {
    constexpr int64_t kExpiredDays = 1000; ///< A clock that was wrong for a while must not cost anything.
    // Spares openings that can still be returned, which have 1, and goods that were paid for,
    // which stay counted by CountGoods.
    mDatabase.Run("DELETE FROM mails WHERE userKey = ? AND isOpened > 1 AND isOpened < ? AND expire < ?",
                  {userKey, now - kOpenedSeconds, kMailNeverExpires});
    mDatabase.Run("DELETE FROM mails WHERE userKey = ? AND expire < ?", {userKey, now - kExpiredDays * kDaySeconds});
}

} // namespace server
