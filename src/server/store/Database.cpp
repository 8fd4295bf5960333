#include "server/store/Database.h"

#include "engine/core/Log.h"

#include <sqlite3.h>

namespace server {
namespace {

/// A server that is just ending may hold the file for a moment longer.
constexpr int kLockPatienceMilliseconds = 2000;

constexpr const char* kDurable = R"(
    PRAGMA locking_mode = EXCLUSIVE;
    PRAGMA journal_mode = WAL;
    PRAGMA synchronous = FULL;
    PRAGMA temp_store = MEMORY;
    BEGIN EXCLUSIVE;
    COMMIT;)";

// SQLite takes a null address for NULL, and an empty view may have one.
const char* AddressOf(std::string_view bytes) {
    return bytes.empty() ? "" : bytes.data();
}

int Bind(sqlite3_stmt* statement, int place, int64_t number) {
    return sqlite3_bind_int64(statement, place, number);
}

int Bind(sqlite3_stmt* statement, int place, std::string_view text) {
    return sqlite3_bind_text64(statement, place, AddressOf(text), text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

int Bind(sqlite3_stmt* statement, int place, Blob blob) {
    return sqlite3_bind_blob64(statement, place, AddressOf(blob.bytes), blob.bytes.size(), SQLITE_STATIC);
}

/// Not what a full disk, missing rights or another server's lock bring.
bool IsDamage(int status) {
    return status == SQLITE_CORRUPT || status == SQLITE_NOTADB;
}

} // namespace

int64_t Database::Row::Number(int column) const {
    return sqlite3_column_int64(mStatement, column);
}

std::string_view Database::Row::Bytes(int column) const {
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(mStatement, column));
    return {bytes, static_cast<size_t>(sqlite3_column_bytes(mStatement, column))};
}

void Database::Closer::operator()(sqlite3* connection) const {
    sqlite3_close_v2(connection);
}

void Database::Closer::operator()(sqlite3_stmt* statement) const {
    sqlite3_finalize(statement);
}

Result<Database> Database::Open(const Path& file, Sql schema, Damaged damaged) {
    std::error_code toldByOpen;
    if (file.has_parent_path()) std::filesystem::create_directories(file.parent_path(), toldByOpen);

    sqlite3* connection = nullptr;
    const int flags = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    int status = sqlite3_open_v2(file.empty() ? ":memory:" : file.c_str(), &connection, flags, nullptr);
    Database database;
    database.mConnection.reset(connection);
    if (status == SQLITE_OK) status = sqlite3_busy_timeout(connection, kLockPatienceMilliseconds);
    if (status == SQLITE_OK) status = sqlite3_exec(connection, kDurable, nullptr, nullptr, nullptr);
    if (status == SQLITE_OK) status = sqlite3_exec(connection, schema.words, nullptr, nullptr, nullptr);
    if (IsDamage(status) && damaged == Damaged::SetAside) {
        if (const Result<> aside = SetAside(std::move(database)); !aside) return aside.Why();
        return Open(file, schema, Damaged::Refused);
    }
    if (status == SQLITE_BUSY) return Fail("{} is in use by another server.", file.string());
    if (status != SQLITE_OK) return Fail("{} can't be opened: {}.", file.string(), sqlite3_errstr(status));
    return database;
}

Result<> Database::SetAside(Database database) {
    const std::string file = sqlite3_db_filename(database.mConnection.get(), "main");
    database = {};

    const std::string newest = file + ".damaged1";
    const std::string older = file + ".damaged2";
    // SQLite finds a file's log by its name. One that is left without its file is deleted, so the file goes first.
    for (const std::string_view part : {"", "-wal", "-shm"}) {
        std::error_code missing;
        std::error_code error;
        std::filesystem::remove(fmt::format("{}{}", older, part), missing);
        std::filesystem::rename(fmt::format("{}{}", newest, part), fmt::format("{}{}", older, part), missing);
        std::filesystem::rename(fmt::format("{}{}", file, part), fmt::format("{}{}", newest, part), error);
        if (error && part.empty()) return Fail("{} is damaged, and can't be renamed: {}.", file, error.message());
    }
    LogWarning("{} is damaged. It is kept as {}, and a new one is made.", file, newest);
    return {};
}

void Database::Run(Sql sql, Parameters parameters, const std::function<void(const Row&)>& eachRow) {
    if (mHealth && !IsInTransaction()) mHealth = Execute("BEGIN");
    if (mHealth) mHealth = Execute(sql, parameters, eachRow);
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
    const Result<> outcome = mHealth;
    if (!outcome) Rollback();
    return outcome;
}

void Database::Rollback() {
    mHealth = IsInTransaction() ? Execute("ROLLBACK") : Result<>();
}

bool Database::IsInTransaction() const {
    return sqlite3_get_autocommit(mConnection.get()) == 0;
}

Result<> Database::Execute(Sql sql, Parameters parameters, const std::function<void(const Row&)>& eachRow) {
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
    ASSERT(sqlite3_bind_parameter_count(statement) == std::ssize(parameters));

    int status = SQLITE_OK;
    int place = 0;
    for (const auto& parameter : parameters) {
        if (status == SQLITE_OK)
            status = std::visit([&](auto value) { return Bind(statement, ++place, value); }, parameter);
    }
    while (status == SQLITE_OK || status == SQLITE_ROW) {
        status = sqlite3_step(statement);
        if (status == SQLITE_ROW && eachRow) eachRow(Row(statement));
    }
    sqlite3_reset(statement);
    mIsDamaged |= IsDamage(status);
    if (status != SQLITE_DONE) return Failure{sqlite3_errstr(status)};
    return {};
}

} // namespace server
