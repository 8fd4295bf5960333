/*
 * Reads the table files into sheets and answers which rows they hold, by type, id and language.
 * The constructor does all the reading: a file kept for each language becomes one sheet per
 * language, a shared one a single sheet without a language. A `Row` is a pair of pointers into a
 * sheet and its table, so `mSheets` must not change once rows have been handed out. Configuration
 * sheets hold a record besides their rows, and several methods branch on that.
 */
#include "inspect/Sheets.h"

#include "game/packages/PackageList.h"
#include "game/tables/csv/CSVReader.h"
#include "game/tables/csv/ConfigurationReader.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ConfigurationRows.h"

#include <algorithm>

namespace inspect {
namespace {

Sheet Read(const TableFile& file, const Language* language) {
    const std::string name = file.PathFor(language ? language->countryCode : "");
    Sheet sheet{&file, language, ContentPathOf(file.Source(), name)};
    // Made before the file is looked for, so a missing configuration file still leaves a record
    // for `SettingsOf` to return.
    if (file.record) sheet.settings = file.makeRecord();
    std::optional<std::string> bytes = ReadTableFile(file.Source(), name);
    if (!bytes) return sheet;

    sheet.exists = true;
    std::vector<Problem> mistakes;
    // A table that can't be parsed counts as an empty one, and its mistakes are still reported
    // below.
    sheet.rows = CSVReader::Parse(file.kind, file.Source(), name, std::move(*bytes), &mistakes).value_or(AnyTable());
    if (file.record)
        ConverterRowColumn(sheet.rows, *file.record, const_cast<void*>(sheet.settings.Get()), sheet.path, &mistakes);
    std::ranges::for_each(mistakes, Report);
    return sheet;
}

// A list gives one string per element, so an empty list gives none; any other type gives exactly
// one.
std::vector<std::string> ValuesOf(const ValueType& type, const void* value) {
    if (type.kind != ValueKind::List) return {type.print(value)};
    std::vector<std::string> values;
    for (size_t i = 0; i < type.count(value); ++i)
        values.push_back(type.element->print(type.at(const_cast<void*>(value), i)));
    return values;
}

// A sheet without a language fits whichever language is asked for.
bool Holds(const Sheet& sheet, std::string_view rowType, const Language& language) {
    return sheet.Type().name == rowType && (!sheet.language || sheet.language->type == language.type);
}

} // namespace

std::string Sheet::Name() const {
    // The stem drops all folders, so the built-in one is put back to keep a built-in file apart
    // from another with the same stem.
    return std::string(path.starts_with(kBuiltInFolder) ? kBuiltInFolder : "") + Path(path).stem().string();
}

std::vector<Cell> Row::Cells() const {
    std::vector<Cell> cells;
    if (sheet->file->record) {
        const auto& setting = As<ConfigurationData>();
        // A keyword that the record doesn't have leaves the row without cells.
        if (const Field* field = CsvReadHelper::FindFieldIgnoringCase(sheet->Type(), setting.keyword)) {
            cells.push_back({field, setting.value});
        }
        return cells;
    }
    for (const Field& field : sheet->Type().fields)
        cells.push_back({&field, ValuesOf(*field.type, field.In(entry->row.Get()))});
    return cells;
}

std::string Row::ValueOf(std::string_view fieldName) const {
    // Looks in the type of the stored row, not in `Type()`, which for a configuration is the
    // record and doesn't describe `entry->row`.
    const Field* field = sheet->file->kind.type->FindField(fieldName);
    return field ? field->type->print(field->In(entry->row.Get())) : "";
}

void Row::Complain(std::string_view column, std::string message) const {
    Report({sheet->path, entry->line, std::move(message), std::string(sheet->file->record ? "value" : column)});
}

std::vector<Row> RowsOf(const Sheet& sheet) {
    std::vector<Row> rows;
    for (const AnyTable::Entry& entry : sheet.rows.Entries()) rows.push_back({&sheet, &entry});
    return rows;
}

Sheets::Sheets() {
    for (const TableFile& file : AllTableFiles()) {
        if (!file.IsForEachLanguage()) mSheets.push_back(Read(file, nullptr));
        else
            for (const Language& language : kLanguages) mSheets.push_back(Read(file, &language));
    }
}

std::unique_ptr<const Sheets> Sheets::ReadQuietly() {
    // Needs a name: a temporary would be gone before the constructor reads and reports.
    const ProblemCollector unheard;
    return std::make_unique<const Sheets>();
}

std::vector<Row> Sheets::RowsOfType(std::string_view rowType, const Language& language) const {
    std::vector<Row> rows;
    for (const Sheet& sheet : mSheets) {
        if (Holds(sheet, rowType, language)) std::ranges::copy(RowsOf(sheet), std::back_inserter(rows));
    }
    return rows;
}

std::optional<Row> Sheets::Find(std::string_view rowType, int id, const Language& language) const {
    for (const Sheet& sheet : mSheets) {
        if (!Holds(sheet, rowType, language)) continue;
        // The first sheet with this id wins; the same id in a later file isn't seen here.
        if (const AnyTable::Entry* entry = sheet.rows.FindEntry(id)) return Row{&sheet, entry};
    }
    return std::nullopt;
}

std::optional<Row> Sheets::FindText(int id, const Language& language) const {
    return Find(id > TextTables::kLastGameTextId ? "ResourceTextTable" : "TextTable", id, language);
}

const void* Sheets::SettingsOf(const TypeInfo& record) const {
    // Compares addresses, so `record` must be the very `TypeInfo` that the table file points to.
    const auto sheet = std::ranges::find(mSheets, &record, [](const Sheet& each) { return each.file->record; });
    ASSERT(sheet != mSheets.end());
    return sheet->settings.Get();
}

std::vector<Row> TextsOf(const Sheets& sheets, const Language& language) {
    std::vector<Row> texts = sheets.RowsOfType("ResourceTextTable", language);
    std::ranges::copy(sheets.RowsOfType("TextTable", language), std::back_inserter(texts));
    return texts;
}

} // namespace inspect
