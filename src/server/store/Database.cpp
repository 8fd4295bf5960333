#include "server/store/Database.h"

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

Result<Database> Database::Open(const Path& file, Sql schema) {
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
    if (status == SQLITE_BUSY) return Fail("{} is in use by another server.", file.string());
    if (status != SQLITE_OK) return Fail("{} can't be opened: {}.", file.string(), sqlite3_errstr(status));
    return database;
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
        sqlite3_prepare_v3(mConnection.get(), sql.words, -1, SQLITE_PREPARE_PERSISTENT, &made, nullptr);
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
    if (status != SQLITE_DONE) return Failure{sqlite3_errstr(status)};
    return {};
}

} // namespace server
