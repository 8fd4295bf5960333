/*
 * Reads CSV text into cells whose type is guessed from the text. `Read` cuts the file into lines,
 * takes the first as the header, splits the others at commas outside quotes and files each value
 * under its column's name. `ReadCSV` stops at the lines, and `GetColumn` is a separate splitter
 * with a quote rule of its own.
 */
#include "game/tables/spare/UntypedCsv.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/text/Decode.h"
#include "game/tables/csv/CsvText.h"

#include <algorithm>

namespace game::CSVReader {
namespace {

std::vector<std::string> LinesOf(std::string bytes) {
    const DecodedText text = DecodeText(std::move(bytes));
    // Copied into strings, since the decoded text ends with this function.
    std::vector<std::string> lines;
    for (LineCutter cutter(text.utf8, TableSource::BuiltIn); !cutter.AtEnd();) lines.emplace_back(cutter.Next());
    return lines;
}

/// At each comma that an even number of quotes follows.
std::vector<std::string_view> SplitOutsideQuotes(std::string_view line) {
    std::vector<std::string_view> cells;
    // In a,"b,c" two quotes follow the first comma, so it splits; one follows the second, so that
    // stays in its cell.
    auto quotesAhead = std::ranges::count(line, '"');
    size_t start = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') --quotesAhead;
        if (line[i] != ',' || quotesAhead % 2 != 0) continue;
        cells.push_back(line.substr(start, i - start));
        start = i + 1;
    }
    // Even an empty line yields one empty cell, so callers may use `front()`.
    cells.push_back(line.substr(start));
    return cells;
}

// The order decides the type: "1" becomes an int, "1.5" a float, and a double only what the float
// parse refuses. Backslashes are dropped beforehand, from plain text too.
UntypedCell ValueOf(std::string_view cell) {
    std::string text(CsvReadHelper::Unwrap(cell, '"', '"'));
    std::erase(text, '\\');
    if (const auto number = ParseNumber<int>(text)) return *number;
    if (EqualIgnoringCase(Trim(text), "true")) return true;
    if (EqualIgnoringCase(Trim(text), "false")) return false;
    if (const auto number = ParseNumber<float>(text)) return *number;
    if (const auto number = ParseNumber<double>(text)) return *number;
    return text;
}

} // namespace

std::vector<UntypedRow> Read(std::string_view file) {
    // The header and the cells are views into these lines, which must therefore outlive them.
    const auto lines = LinesOf(ReadTableFile(TableSource::BuiltIn, fmt::format("{}.csv", file)).value_or(""));
    const std::vector<std::string_view> header = SplitOutsideQuotes(lines.front());
    std::vector<UntypedRow> rows;
    for (size_t line = 1; line < lines.size(); ++line) {
        const std::vector<std::string_view> cells = SplitOutsideQuotes(lines[line]);
        if (cells.front().empty()) continue;
        UntypedRow& row = rows.emplace_back();
        // A short row lacks its last columns in the map, and cells beyond the header are dropped.
        for (size_t i = 0; i < std::min(header.size(), cells.size()); ++i)
            row[std::string(header[i])] = ValueOf(cells[i]);
    }
    return rows;
}

std::optional<std::vector<std::string>> ReadCSV(const Path& file) {
    Result<std::string> bytes = ReadFile(file);
    if (bytes) return LinesOf(std::move(*bytes));
    LogInfo("{} : File not exist!!!", bytes.Reason());
    return std::nullopt;
}

std::vector<std::string_view> GetColumn(std::string_view line) {
    std::vector<std::string_view> cells;
    size_t start = 0;
    size_t quote = 0;
    bool inQuotes = false;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') {
            // `quote` is where the cell's opening quote stands, 0 for none. A second quote closes,
            // and no later one reopens before a comma resets it.
            inQuotes = quote == 0;
            if (inQuotes) quote = i;
        } else if (line[i] == ',' && !inQuotes) {
            const size_t from = std::max(quote, start);
            // Starts at the opening quote, which stays in the cell; what stands between the last
            // comma and that quote is skipped.
            cells.push_back(line.substr(from, i - from));
            start = i + 1;
            quote = 0;
        }
    }
    cells.push_back(line.substr(start));
    return cells;
}

float ToFloat(std::string_view text) {
    std::string withoutGroupSeparators(text);
    // "1,234.5" gives 1234.5.
    std::erase(withoutGroupSeparators, ',');
    return ParseNumber<float>(withoutGroupSeparators).value_or(0);
}

uint8_t ToByte(std::string_view text) {
    return ParseNumber<uint8_t>(text).value_or(0);
}

} // namespace game::CSVReader
