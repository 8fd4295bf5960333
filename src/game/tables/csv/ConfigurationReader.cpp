/*
 * Fills one record from a table in which each row names a field and gives its value. The keyword
 * of a row is looked up among the fields of the type, its value is put back into one text, and
 * that text is written as a cell of an ordinary table would be. Mistakes go to the list with their
 * line, and the loop goes on.
 */
#include "game/tables/csv/ConfigurationReader.h"

#include "game/tables/rows/ConfigurationRows.h"

#include <fmt/format.h>

#include <map>

namespace game {

void ConverterRowColumn(const AnyTable& rows, const TypeInfo& type, void* record, std::string_view file,
                        Mistakes mistakes) {
    CsvMistakes report(std::string(file), mistakes);
    std::map<const Field*, int> lineOf;
    for (const auto& [key, line, anyRow] : rows.Entries()) {
        const auto& row = *static_cast<const ConfigurationData*>(anyRow.Get());
        const Field* field = CsvReadHelper::FindFieldIgnoringCase(type, row.keyword);
        if (!field) {
            if (!report.Wanted()) continue;
            const std::string hint = DidYouMean(row.keyword, type.FieldNames());
            report.Add(line, "keyword", fmt::format("\"{:.40}\" is no setting of this file.{}", row.keyword, hint));
            continue;
        }
        // `emplace` leaves an older entry alone, so the message names the first line that set the
        // field.
        if (const auto [earlier, isFirst] = lineOf.emplace(field, line); !isFirst) {
            report.Add(line, "keyword", fmt::format("line {} sets {} too.", earlier->second, field->name));
        }
        // An empty value keeps what the record already holds.
        if (row.value.empty()) continue;

        const bool isList = field->type->kind == ValueKind::List;
        if (!isList && row.value.size() > 1) {
            report.Add(line, "value",
                       fmt::format("{} takes one value; all behind the first comma is lost.", field->name));
        }
        // Doubled braces print as one, so the list entries 1, 2 and 3 become "{1,2,3}".
        const std::string value = isList ? fmt::format("{{{}}}", fmt::join(row.value, ",")) : row.value.front();
        const Result<> written = CsvReadHelper::AddJsonNode(*field, record, value);
        if (!written) report.Add(line, "value", written.Reason());
    }
}

} // namespace game
