/*
 * Holds the numbers of each sheet against the least value that the meaning of their field names;
 * fields without one are passed over. In most tables each row is a record and is tested by itself.
 * A sheet that fills a single record is tested once for each field, and only then is the row
 * looked for that set the bad value. Amounts get a second test, against the items that they belong
 * to.
 */
#include "game/tables/Meaning.h"
#include "inspect/ContentCheck.h"

#include <algorithm>

namespace inspect {
namespace {

// Whatever isn't Real is read as an integer, so only fields of numbers, or lists of them, should
// be given a least value.
double NumberIn(const ValueType& type, const void* value) {
    return type.kind == ValueKind::Real ? type.getReal(value) : static_cast<double>(type.getInteger(value));
}

/// Those of a list, or the one number.
std::vector<double> NumbersIn(const Field& field, const void* record) {
    const void* value = field.In(record);
    if (field.type->kind != ValueKind::List) return {NumberIn(*field.type, value)};
    std::vector<double> numbers;
    for (size_t place = 0; place < field.type->count(value); ++place)
        numbers.push_back(NumberIn(*field.type->element, field.type->at(const_cast<void*>(value), place)));
    return numbers;
}

/// Why the game can't be played with this value; empty if it can.
std::string FaultIn(const Field& field, int least, const void* record) {
    // An empty list is a fault only if the least is above 0. Otherwise the first number that is
    // too small is named: with a least of 1, {3, 0, -1} is blamed for its 0.
    const std::vector<double> numbers = NumbersIn(field, record);
    if (numbers.empty() && least > 0) return "this needs an entry.";
    for (const double number : numbers) {
        if (number < least) return fmt::format("this must be at least {}, not {:g}.", least, number);
    }
    return "";
}

/// Players would be promised the item, and get none.
void CheckAmount(const Row& row, const Field& field) {
    const std::string& column = MeaningOf(field).column;
    const void* record = row.entry->row.Get();
    // The column in the field's meaning has to be a field of the same row type, since the result
    // of FindField is used at once.
    const std::vector<double> items = NumbersIn(*row.sheet->Type().FindField(column), record);
    const std::vector<double> amounts = NumbersIn(field, record);
    // Items and amounts belong together by place. With items {101, 0, 102} and amounts {5, 0, 0},
    // only the third pair gets a complaint, as an item of 0 needs no amount. Where one list is
    // longer, its rest isn't compared.
    for (size_t place = 0; place < std::min(items.size(), amounts.size()); ++place) {
        if (items[place] > 0 && amounts[place] == 0)
            row.Complain(field.name,
                         fmt::format("{} names item {:g}, so this must be at least 1.", column, items[place]));
    }
}

void CheckSetting(const Sheet& sheet, const std::vector<Row>& rows, const Field& field, int least) {
    // The record holds a value even for a setting that no row writes. If that value is high
    // enough, the missing row isn't reported.
    const std::string fault = FaultIn(field, least, sheet.settings.Get());
    if (fault.empty()) return;
    const auto setsIt = [&field](const Row& row) {
        const std::vector<Cell> cells = row.Cells();
        // Fields are compared by address, so this has to be the sheet type's own Field and not a
        // copy.
        return !cells.empty() && cells.front().field == &field;
    };
    const auto row = std::ranges::find_if(rows, setsIt);
    if (row != rows.end()) row->Complain("value", fault);
    else Report({sheet.path, 0, fmt::format("the setting {} is missing, and the game needs it.", field.name)});
}

} // namespace

void CheckBounds(const Sheets& sheets) {
    for (const Sheet& sheet : sheets.All()) {
        if (!sheet.exists) continue;
        const std::vector<Row> rows = RowsOf(sheet);
        for (const Field& field : sheet.Type().fields) {
            const std::optional<int> least = MeaningOf(field).least;
            if (!least) continue;
            if (sheet.file->record) {
                CheckSetting(sheet, rows, field, *least);
                continue;
            }
            for (const Row& row : rows) {
                // An amount is held against its item only once it has passed its own bound, which
                // spares a row two complaints about one number.
                if (const std::string fault = FaultIn(field, *least, row.entry->row.Get()); !fault.empty())
                    row.Complain(field.name, fault);
                else if (MeaningOf(field).refers == Refers::Amount) CheckAmount(row, field);
            }
        }
    }
}

} // namespace inspect
