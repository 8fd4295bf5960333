/*
 * Loads table files into the shared tables that a RowKind points to, and empties them again. A
 * group load walks the file list, reads each file whole or in steps, and merges the result into
 * the table of its kind. Merging keeps rows whose ids are known, so a reload shows changed rows
 * only if the old ones were cleared before. Configuration files go another way: their rows set the
 * fields of the caller's record and don't enter a shared table.
 */
#include "game/tables/TableStore.h"

#include "game/tables/TableFiles.h"
#include "game/tables/csv/CSVReader.h"
#include "game/tables/csv/ConfigurationReader.h"

#include <algorithm>

namespace game {
namespace {

/// Gathers the mistakes of one read, if they are wanted.
class MistakeList {
public:
    explicit MistakeList(const TableStore& store) : mWanted(store.ReportsMistakes()) {}

    // Points into this object, which must therefore outlive the read that fills it.
    Mistakes Get() { return mWanted ? &mProblems : nullptr; }
    void ReportAll() const { std::ranges::for_each(mProblems, Report); }

private:
    bool mWanted;
    std::vector<Problem> mProblems;
};

// Gives the first file whose member equals the value. The caller must know that there is one: a
// group or record without an entry ends in the assertion.
template <class Value> const TableFile& FileWith(Value TableFile::* member, Value value) {
    const auto files = AllTableFiles();
    const auto found = std::ranges::find(files, value, member);
    ASSERT(found != files.end());
    return *found;
}

void Drop(RowKind kind) {
    kind.table->Clear();
    *kind.loaded = false;
}

} // namespace

void TableStore::ClearPatchData() {
    for (const TableFile& file : AllTableFiles()) {
        if (file.Source() == TableSource::Package) Drop(file.kind);
    }
}

void TableStore::Terminate() {
    for (const TableFile& file : AllTableFiles()) Drop(file.kind);
}

// A file without rows still counts as loaded, so FindTable then gives an empty table, not null.
void TableStore::SetTableMap(RowKind kind, AnyTable table) {
    kind.table->Merge(std::move(table));
    *kind.loaded = true;
}

void TableStore::ClearTextTable(TableGroup group) {
    for (const TableFile& file : AllTableFiles()) {
        if (file.group == group) file.kind.table->Clear();
    }
}

Routine TableStore::AddTablesSync(TableGroup group) {
    // A copy, so that a change of language between two steps can't mix the text files of two
    // languages in one group.
    const std::string countryCode = mCountryCode;
    for (const TableFile& file : AllTableFiles()) {
        if (file.group != group) continue;
        if (file.pace == TablePace::Spread) co_await AddTableSync(&file, countryCode);
        else if (std::optional<AnyTable> table = ReadWhole(file, countryCode))
            SetTableMap(file.kind, std::move(*table));
        if (file.pace == TablePace::WholeThenWait) co_await NextFrame();
    }
}

Routine TableStore::AddTableSync(const TableFile* file, std::string countryCode) {
    MistakeList mistakes(*this);
    const auto store = [file](std::string_view, AnyTable table) { SetTableMap(file->kind, std::move(table)); };
    const std::string path = file->PathFor(countryCode);
    constexpr int kRowsInAStep = 50;
    if (file->Source() == TableSource::Package) co_await CSVReader::ReadSync(file->kind, path, store, mistakes.Get());
    else co_await CSVReader::ReadFromResourceSync(file->kind, path, store, kRowsInAStep, mistakes.Get());
    mistakes.ReportAll();
}

std::optional<AnyTable> TableStore::ReadWhole(const TableFile& file, std::string_view countryCode) const {
    MistakeList mistakes(*this);
    const auto read = file.Source() == TableSource::Package ? CSVReader::Read : CSVReader::ReadFromResource;
    std::optional<AnyTable> table = read(file.kind, file.PathFor(countryCode), mistakes.Get());
    mistakes.ReportAll();
    return table;
}

std::optional<AnyTable> TableStore::ReadOnlyFileOf(TableGroup group) const {
    return ReadWhole(FileWith(&TableFile::group, group), mCountryCode);
}

bool TableStore::ReadConfiguration(const TypeInfo& type, void* record) const {
    const TableFile& file = FileWith(&TableFile::record, &type);
    const std::optional<AnyTable> rows = ReadWhole(file, mCountryCode);
    if (!rows) return false;
    // ReadWhole has reported its own mistakes already; a fresh list keeps them from being reported
    // twice.
    MistakeList mistakes(*this);
    ConverterRowColumn(*rows, type, record, ContentPathOf(file.Source(), file.PathFor(mCountryCode)), mistakes.Get());
    mistakes.ReportAll();
    return true;
}

} // namespace game
