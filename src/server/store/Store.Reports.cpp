/*
 * Stores reports by reporter and kind and keeps them from growing without bound. AddReport
 * inserts, trims by count, moves the sweep of logs on by one step and then trims by size. Ids rise
 * with each insert, so they serve as the order of age throughout.
 */
#include "server/store/Store.h"

namespace server {
namespace {

/// Nothing reads the logs yet, and they would fill most of the file.
constexpr int64_t KeptOf(ReportKind kind) {
    return kind == ReportKind::Logs ? 20 : 200;
}

} // namespace

// Skips the newest reports that KeptOf allows and deletes up to ten of the next. With 25 logs the
// 5 oldest go; with 40 it takes two calls.
int Store::DeleteOldReports(int64_t reporter, ReportKind kind) {
    int deleted = 0;
    mDatabase.Run("DELETE FROM reports WHERE id IN "
                  "(SELECT id FROM reports WHERE userKey = ? AND kind = ? ORDER BY id DESC LIMIT 10 OFFSET ?) "
                  "RETURNING id",
                  {reporter, static_cast<int64_t>(kind), KeptOf(kind)}, [&](const Database::Row&) { ++deleted; });
    return deleted;
}

void Store::SweepLogs() {
    const std::optional<int64_t> next =
        mDatabase.Number("SELECT userKey FROM reports WHERE userKey >= ? ORDER BY userKey LIMIT 1", {mNextToSweep});
    // Stays with a player as long as something was deleted, since more than ten may be surplus,
    // and otherwise goes on to the next key. One player a call keeps the work of each AddReport
    // small.
    if (next) mNextToSweep = DeleteOldReports(*next, ReportKind::Logs) > 0 ? *next : *next + 1;
}

void Store::AddReport(int64_t reporter, ReportKind kind, int64_t now, std::string_view record, int64_t mostBytes) {
    constexpr Sql kBytes = "SELECT SUM(LENGTH(record)) FROM reports WHERE userKey = ? AND kind = ?";
    constexpr Sql kDropOldest =
        "DELETE FROM reports WHERE id = (SELECT MIN(id) FROM reports WHERE userKey = ? AND kind = ?)";
    const auto kindNumber = static_cast<int64_t>(kind);
    mDatabase.Run("INSERT INTO reports VALUES (NULL, ?, ?, ?, ?)", {reporter, kindNumber, now, Blob{record}});
    DeleteOldReports(reporter, kind);
    SweepLogs();
    // Sizes of 40, 30 and 50 with 90 allowed add up to 120, so the 40 goes and 80 remain. A record
    // that is too large by itself is dropped as well, though it has just been added.
    while (mDatabase.Number(kBytes, {reporter, kindNumber}).value_or(0) > mostBytes)
        mDatabase.Run(kDropOldest, {reporter, kindNumber});
}

std::vector<std::string> Store::Reports(int64_t reporter, ReportKind kind) {
    std::vector<std::string> records;
    mDatabase.Run("SELECT record FROM reports WHERE userKey = ? AND kind = ? ORDER BY id",
                  {reporter, static_cast<int64_t>(kind)},
                  [&](const Database::Row& row) { records.emplace_back(row.Bytes(0)); });
    return records;
}

std::vector<StoredReport> Store::ReportsOfAll(ReportKind kind) {
    std::vector<StoredReport> reports;
    mDatabase.Run("SELECT userKey, time, record FROM reports WHERE kind = ? ORDER BY id", {static_cast<int64_t>(kind)},
                  [&](const Database::Row& row) {
                      reports.push_back({row.Number(0), row.Number(1), std::string(row.Bytes(2))});
                  });
    return reports;
}

} // namespace server
