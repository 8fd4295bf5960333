/*
 * Reads a file's bytes from the packages or the built-in resources and lets a RowParser turn them
 * into rows. The public functions mostly choose the source and then share one of two ways: at
 * once, with the table as the result, or as a routine that pauses between rows and hands the table
 * to a callback. A file that is missing or no table gives an empty result in the first way and no
 * callback in the second.
 */
#include "game/tables/csv/CSVReader.h"

#include "game/tables/csv/RowParser.h"

namespace game::CSVReader {
namespace {

constexpr int kPackageRowBudget = 50;

std::string_view WithoutExtension(std::string_view file) {
    // A dot counts only behind the last slash: "tables/item.csv" loses its extension, while
    // "tables.old/item" stays as it is.
    const size_t last = file.find_last_of("./");
    return last != std::string_view::npos && file[last] == '.' ? file.substr(0, last) : file;
}

std::string PathOf(TableSource source, std::string_view file) {
    return source == TableSource::BuiltIn ? fmt::format("{}.csv", WithoutExtension(file)) : std::string(file);
}

std::optional<AnyTable> ReadWhole(RowKind kind, TableSource source, std::string_view file, Mistakes mistakes) {
    const std::string path = PathOf(source, file);
    std::optional<std::string> bytes = ReadTableFile(source, path);
    return bytes ? Parse(kind, source, path, std::move(*bytes), mistakes) : std::nullopt;
}

Routine ReadInSteps(RowKind kind, TableSource source, std::string file, FinishCallBack finish, int budget,
                    Mistakes mistakes) {
    const std::string path = PathOf(source, file);
    std::optional<std::string> bytes = ReadTableFile(source, path);
    if (!bytes) co_return;
    RowParser parser(kind, source, path, std::move(*bytes), mistakes);
    if (!parser.IsTable()) co_return;

    AnyTable table;
    for (int rows = 0; parser.StoreNextRow(table);) {
        // With a budget of 50, the counts 0 to 50 let 51 rows pass; the 52nd finds 51, starts the
        // count again and waits for the next frame.
        if (rows++ <= budget) continue;
        rows = 0;
        co_await NextFrame();
    }
    // Runs once, after the last row, so nobody sees half a table. The name is a view into this
    // routine's own string: a callback that keeps it must copy it.
    finish(source == TableSource::BuiltIn ? WithoutExtension(file) : file, std::move(table));
}

} // namespace

std::optional<AnyTable> Read(RowKind kind, std::string_view file, Mistakes mistakes) {
    return ReadWhole(kind, TableSource::Package, file, mistakes);
}

Routine ReadSync(RowKind kind, std::string file, FinishCallBack finishCallBack, Mistakes mistakes) {
    return ReadInSteps(kind, TableSource::Package, std::move(file), std::move(finishCallBack), kPackageRowBudget,
                       mistakes);
}

std::optional<AnyTable> ReadFromResource(RowKind kind, std::string_view file, Mistakes mistakes) {
    return ReadWhole(kind, TableSource::BuiltIn, file, mistakes);
}

Routine ReadFromResourceSync(RowKind kind, std::string file, FinishCallBack finishCallBack, int maxCount,
                             Mistakes mistakes) {
    return ReadInSteps(kind, TableSource::BuiltIn, std::move(file), std::move(finishCallBack), maxCount, mistakes);
}

RowList<void> ReadList(RowKind kind, std::string_view file) {
    RowList<void> rows;
    std::optional<std::string> bytes = ReadTableFile(TableSource::Package, file);
    if (!bytes || bytes->starts_with('\n') || bytes->starts_with('\r')) return rows;
    RowParser parser(kind, TableSource::Package, file, std::move(*bytes), nullptr);
    while (std::optional<AnyTable::Entry> entry = parser.NextRow()) rows.push_back(std::move(entry->row));
    return rows;
}

std::optional<AnyTable> Parse(RowKind kind, TableSource source, std::string_view file, std::string bytes,
                              Mistakes mistakes) {
    RowParser parser(kind, source, file, std::move(bytes), mistakes);
    if (!parser.IsTable()) return std::nullopt;
    AnyTable table;
    // Making room by the number of lines spares Store from building its index anew again and again
    // while the table grows.
    table.Reserve(parser.CountLines());
    while (parser.StoreNextRow(table)) {
    }
    return table;
}

} // namespace game::CSVReader
