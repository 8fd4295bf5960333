#include "game/tables/Meaning.h"
#include "inspect/ContentCheck.h"

#include <algorithm>

namespace inspect {
namespace {

double NumberIn(const ValueType& type, const void* value) {
    return type.kind == ValueKind::Real ? type.getReal(value) : static_cast<double>(type.getInteger(value));
}

/// Why the game can't be played with this value; empty if it can.
std::string FaultIn(const Field& field, int least, const void* record) {
    const void* value = field.In(record);
    const bool isList = field.type->kind == ValueKind::List;
    const size_t count = isList ? field.type->count(value) : 1;
    if (count == 0 && least > 0) return "this needs an entry.";
    for (size_t place = 0; place < count; ++place) {
        const double number = isList ? NumberIn(*field.type->element, field.type->at(const_cast<void*>(value), place))
                                     : NumberIn(*field.type, value);
        if (number < least) return fmt::format("this must be at least {}, not {:g}.", least, number);
    }
    return "";
}

void CheckSetting(const Sheet& sheet, const std::vector<Row>& rows, const Field& field, int least) {
    const std::string fault = FaultIn(field, least, sheet.settings.Get());
    if (fault.empty()) return;
    const auto setsIt = [&field](const Row& row) {
        const std::vector<Cell> cells = row.Cells();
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
                if (const std::string fault = FaultIn(field, *least, row.entry->row.Get()); !fault.empty())
                    row.Complain(field.name, fault);
            }
        }
    }
}

} // namespace inspect
