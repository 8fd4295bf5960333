/*
 * Wraps one SQLite connection so that callers can run many statements and ask only once, at
 * Commit, whether they worked. RunBound begins a transaction at need and keeps its first failure
 * in mHealth; Execute prepares each statement once and steps through its rows; Commit and Rollback
 * end the transaction and make room for the next. What must not run inside a transaction, such as
 * VACUUM, goes to Execute directly. Files that are opened to write are locked first, and SetAside
 * and Replace hold that lock until the renaming is done.
 */
#include "server/store/Database.h"

#include "engine/core/Log.h"
#include "server/store/Successor.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <unistd.h>

#include <thread>

namespace server {
namespace {

using namespace std::chrono_literals;

/// A server that is just ending may hold the file for a moment longer.
constexpr std::chrono::milliseconds kLockPatience = 2s;

/// The log grows while somebody reads for long, as a backup does, and then shrinks to the limit.
constexpr const char* kDurable = R"(
    PRAGMA journal_mode = WAL;
    PRAGMA journal_size_limit = 16000000;
    PRAGMA synchronous = FULL;
    PRAGMA temp_store = MEMORY;)";

// SQLite takes a null address for NULL, and an empty view may have one.
const char* AddressOf(std::string_view bytes) {
    return bytes.empty() ? "" : bytes.data();
}

int Bind(sqlite3_stmt* statement, int place, int64_t number) {
    return sqlite3_bind_int64(statement, place, number);
}

// SQLite takes no copy of the bytes. They have to live until Execute has stepped through the
// statement, and the next use binds every place anew.
int Bind(sqlite3_stmt* statement, int place, std::string_view text) {
    return sqlite3_bind_text64(statement, place, AddressOf(text), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

int Bind(sqlite3_stmt* statement, int place, Blob blob) {
    return sqlite3_bind_blob64(statement, place, AddressOf(blob.bytes), blob.bytes.size(), SQLITE_STATIC);
}

std::string LockOf(const Path& file) {
    return file.string() + ".lock";
}

/// Not what a full disk, missing rights or another server's lock bring.
bool IsDamage(int status) {
    return status == SQLITE_CORRUPT || status == SQLITE_NOTADB;
}

/// Players' letters name their addresses. SQLite gives the files that it adds the rights of the first.
void HideFromOtherUsers(const Path& file) {
    // It must exist before SQLite makes it for all to read. One that exists isn't opened, since closing it would drop
    // SQLite's locks.
    close(open(file.c_str(), O_CREAT | O_EXCL | O_CLOEXEC, 0600));
    std::error_code notOurs;
    for (const auto& entry : std::filesystem::directory_iterator(file.parent_path(), notOurs)) {
        using enum std::filesystem::perms;
        if (entry.path().filename().string().starts_with(file.filename().string()))
            permissions(entry, group_all | others_all, std::filesystem::perm_options::remove, notOurs);
    }
}

} // namespace

int64_t Database::Row::Number(int column) const {
    return sqlite3_column_int64(mStatement, column);
}

std::string_view Database::Row::Bytes(int column) const {
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(mStatement, column));
    return {bytes, static_cast<size_t>(sqlite3_column_bytes(mStatement, column))};
}

void Database::Closer::operator()(std::FILE* lock) const {
    std::fclose(lock);
}

void Database::Closer::operator()(sqlite3* connection) const {
    // Waits for statements that are still open. When a Database is assigned over, its connection
    // is let go before mStatements, and the file is closed only with the last statement.
    sqlite3_close_v2(connection);
}

void Database::Closer::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

Result<Database> Database::Open(const Path& file, Sql schema, Damaged damaged) {
    Database database;
    if (!file.empty()) {
        if (const Result<> locked = database.Lock(file); !locked) return locked.Why();
        if (const Result<> completed = CompleteSuccession(file); !completed) return completed.Why();
        HideFromOtherUsers(file);
    }
    int status = database.Connect(file, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
    sqlite3* connection = database.mConnection.get();
    if (status == SQLITE_OK) status = sqlite3_exec(connection, kDurable, nullptr, nullptr, nullptr);
    if (status == SQLITE_OK) status = sqlite3_exec(connection, schema.words, nullptr, nullptr, nullptr);
    // SQLite reads the file only at the first statement, so damage shows after kDurable or the
    // schema, not after Connect. The second try refuses damage, so this can't go round for ever.
    if (IsDamage(status) && damaged == Damaged::SetAside) {
        if (const Result<> aside = SetAside(std::move(database)); !aside) return aside.Why();
        return Open(file, schema, Damaged::Refused);
    }
    if (status != SQLITE_OK) return Fail("{} can't be opened: {}.", file.string(), sqlite3_errstr(status));
    return database;
}

Result<Database> Database::OpenToRead(const Path& file) {
    Database database;
    const int status = database.Connect(file, SQLITE_OPEN_READONLY);
    if (status != SQLITE_OK) return Fail("{} can't be opened: {}.", file.string(), sqlite3_errstr(status));
    return database;
}

bool Database::IsInUse(const Path& file) {
    const std::unique_ptr<std::FILE, Closer> lock(std::fopen(LockOf(file).c_str(), "re"));
    // A shared lock, so that two who ask at once don't take each other for a server. It is let go
    // on return, and a server that starts in that moment just tries again within kLockPatience.
    return lock && flock(fileno(lock.get()), LOCK_SH | LOCK_NB) != 0;
}

int Database::Connect(const Path& file, int flags) {
    sqlite3* connection = nullptr;
    const int status =
        sqlite3_open_v2(file.empty() ? ":memory:" : file.c_str(), &connection, flags | SQLITE_OPEN_NOMUTEX, nullptr);
    mConnection.reset(connection);
    // 2 s divided by 1 ms gives the plain 2000 that SQLite wants.
    return status == SQLITE_OK ? sqlite3_busy_timeout(connection, kLockPatience / 1ms) : status;
}

/// With a file of its own, which the system lets go of however we end.
Result<> Database::Lock(const Path& file) {
    std::error_code toldBelow;
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), toldBelow);
    const std::string name = LockOf(file);
    // Mode a makes the file if it is missing; e keeps programs that we start from inheriting the
    // descriptor, and with it the lock.
    mLock.reset(std::fopen(name.c_str(), "ae"));
    if (!mLock) return Fail("{} can't be opened: {}.", name, std::generic_category().message(errno));

    const auto latest = std::chrono::steady_clock::now() + kLockPatience;
    while (flock(fileno(mLock.get()), LOCK_EX | LOCK_NB) != 0) {
        // EWOULDBLOCK means that another holds the lock, which is tried again every 10 ms for
        // about two seconds. Other errors won't pass by waiting.
        if (errno != EWOULDBLOCK) return Fail("{} can't be locked: {}.", name, std::generic_category().message(errno));
        if (std::chrono::steady_clock::now() > latest) return Fail("{} is in use by another server.", file.string());
        std::this_thread::sleep_for(10ms);
    }
    return {};
}

Result<> Database::SetAside(Database database) {
    const std::string file = sqlite3_db_filename(database.mConnection.get(), "main");
    // Assigning to database would release its lock before the renaming. Held here, it lasts until
    // return.
    const auto lock = std::move(database.mLock);
    database = {};

    const std::string newest = file + ".damaged1";
    const std::string older = file + ".damaged2";
    // SQLite finds a file's log by its name. One that is left without its file is deleted, so the file goes first.
    for (const std::string_view part : {"", "-wal", "-shm"}) {
        std::error_code missing;
        std::error_code error;
        // At a second damage, damaged1 becomes damaged2 and the file becomes damaged1; at a third,
        // the oldest is deleted. A part that is missing is no error, except the file itself.
        std::filesystem::remove(fmt::format("{}{}", older, part), missing);
        std::filesystem::rename(fmt::format("{}{}", newest, part), fmt::format("{}{}", older, part), missing);
        std::filesystem::rename(fmt::format("{}{}", file, part), fmt::format("{}{}", newest, part), error);
        if (error && part.empty()) return Fail("{} is damaged, and can't be renamed: {}.", file, error.message());
    }
    LogWarning("{} is damaged. It is kept as {}, and a new one is made.", file, newest);
    return {};
}

Result<Database> Database::OpenFormer(const Path& file, Sql schema) {
    Database database;
    // RunBound goes on after a failure then, while mHealth keeps the first one for Commit.
    database.mSkipsFailures = true;
    if (const Result<> locked = database.Lock(file); !locked) return locked.Why();
    if (const Result<> completed = CompleteSuccession(file); !completed) return completed.Why();
    const bool isThere = std::filesystem::exists(file);
    int status = isThere ? database.Connect(file, SQLITE_OPEN_READONLY) : database.Connect({}, SQLITE_OPEN_READWRITE);
    // Otherwise SQLite reads nothing of a file that has lost its end. The question shows whether it can read at all: on
    // a full disk it has no room for what it keeps beside the file.
    const char* preparation = isThere ? "PRAGMA writable_schema = ON; SELECT 1 FROM sqlite_schema" : schema.words;
    if (status == SQLITE_OK) status = sqlite3_exec(database.mConnection.get(), preparation, nullptr, nullptr, nullptr);
    if (status != SQLITE_OK && !IsDamage(status))
        return Fail("{} can't be opened: {}.", file.string(), sqlite3_errstr(status));
    return database;
}

Result<Path> Database::Replace(const Path& file, Database former, Database next) {
    // Brings what is still in the log of next into its file, so the file alone has everything when
    // it is moved.
    if (const Result<> complete = next.Execute("PRAGMA wal_checkpoint(TRUNCATE)"); !complete) return complete.Why();
    const auto lock = std::move(former.mLock);
    former = {};
    next = {};
    return PutSuccessorInPlace(file);
}

Result<> Database::CopyTo(const Path& file) {
    std::error_code toldBelow;
    std::filesystem::create_directories(file.parent_path(), toldBelow);
    // VACUUM INTO accepts an existing file only if it is empty, as the one made here is.
    HideFromOtherUsers(file);
    const std::string name = file.string();
    return Execute("VACUUM INTO ?", [&](sqlite3_stmt* statement) { return Bind(statement, 1, name); });
}

void Database::Run(Sql sql, Parameters parameters, const std::function<void(const Row&)>& eachRow) {
    const auto bind = [&](sqlite3_stmt* statement) {
        ASSERT(sqlite3_bind_parameter_count(statement) == std::ssize(parameters));
        int status = SQLITE_OK;
        int place = 0;
        for (const auto& parameter : parameters) {
            if (status == SQLITE_OK)
                status = std::visit([&](auto value) { return Bind(statement, ++place, value); }, parameter);
        }
        return status;
    };
    RunBound(sql, bind, eachRow);
}

void Database::Run(Sql sql, const Row& row) {
    RunBound(sql, [&](sqlite3_stmt* statement) {
        const int columns = sqlite3_column_count(row.mStatement);
        ASSERT(sqlite3_bind_parameter_count(statement) == columns);
        int status = SQLITE_OK;
        // Columns count from 0 and places from 1, so column 0 goes to place 1. Copying the value
        // as it is keeps its type, NULL included.
        for (int i = 0; i < columns && status == SQLITE_OK; ++i)
            status = sqlite3_bind_value(statement, i + 1, sqlite3_column_value(row.mStatement, i));
        return status;
    });
}

void Database::RunBound(Sql sql, const Binder& bind, const std::function<void(const Row&)>& eachRow) {
    if (!mHealth && !mSkipsFailures) return;
    // SQLite may end a transaction by itself, as on a full disk, so it is asked each time. If
    // BEGIN fails, the statement isn't run.
    Result<> done = IsInTransaction() ? Result<>() : Execute("BEGIN");
    if (done) done = Execute(sql, bind, eachRow);
    if (mHealth) mHealth = done;
}

std::optional<int64_t> Database::Number(Sql sql, Parameters parameters) {
    std::optional<int64_t> number;
    Run(sql, parameters, [&](const Row& row) { number = row.Number(0); });
    return number;
}

std::optional<std::string> Database::Bytes(Sql sql, Parameters parameters) {
    std::optional<std::string> bytes;
    Run(sql, parameters, [&](const Row& row) { bytes = row.Bytes(0); });
    return bytes;
}

Result<> Database::Commit() {
    if (mHealth && IsInTransaction()) mHealth = Execute("COMMIT");
    // Taken before Rollback, which overwrites mHealth. If nothing was run, there is no transaction
    // to commit, and that is a success.
    const Result<> outcome = mHealth;
    if (!outcome) Rollback();
    return outcome;
}

void Database::Rollback() {
    // SQLite may have rolled back by itself, and ROLLBACK without a transaction would be a
    // failure. Once mHealth is good again, statements run again.
    mHealth = IsInTransaction() ? Execute("ROLLBACK") : Result<>();
}

// VACUUM fails inside a transaction, so Commit has to come before. In WAL mode it writes to the
// log; only the checkpoint carries that into the file and empties the log.
Result<> Database::Rebuild() {
    // In memory the copy might not find room.
    for (const Sql step : {Sql("PRAGMA temp_store = FILE"), Sql("VACUUM"), Sql("PRAGMA wal_checkpoint(TRUNCATE)")}) {
        if (Result<> done = Execute(step); !done) return done;
    }
    return {};
}

bool Database::IsInTransaction() const {
    return sqlite3_get_autocommit(mConnection.get()) == 0;
}

Result<> Database::Execute(Sql sql, const Binder& bind, const std::function<void(const Row&)>& eachRow) {
    // Two literals with the same words may get a statement each, which does no harm. Only the
    // first statement of a literal is prepared; longer scripts need sqlite3_exec.
    auto& prepared = mStatements[sql.words];
    if (!prepared) {
        sqlite3_stmt* made = nullptr;
        const int status =
            sqlite3_prepare_v3(mConnection.get(), sql.words, -1, SQLITE_PREPARE_PERSISTENT, &made, nullptr);
        mIsDamaged |= IsDamage(status);
        prepared.reset(made);
        if (!made) return Failure{sqlite3_errmsg(mConnection.get())};
    }
    sqlite3_stmt* statement = prepared.get();
    int status = bind ? bind(statement) : SQLITE_OK;
    // A failed binding skips the loop and is reported below. eachRow may run other statements, but
    // not this one, whose place in the rows would be lost.
    while (status == SQLITE_OK || status == SQLITE_ROW) {
        status = sqlite3_step(statement);
        if (status == SQLITE_ROW && eachRow) eachRow(Row(statement));
    }
    // A statement has to be reset before it can be bound again, and after an early end it could
    // otherwise keep its read open.
    sqlite3_reset(statement);
    mIsDamaged |= IsDamage(status);
    if (status != SQLITE_DONE) return Failure{sqlite3_errstr(status)};
    return {};
}

} // namespace server
