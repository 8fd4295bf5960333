/*
 * Examines how the header and the lines of one file are written and adds what it finds to the
 * caller's list. It only reports; what is read from the file does not change. The header check and
 * the line checks share one count of mistakes with the reader, and once that count has passed its
 * limit, nothing more is added. A header that isn't parted by commas uses up the count at once,
 * which silences the line checks behind it.
 */
#include "game/tables/csv/CsvMistakes.h"

#include <algorithm>
#include <set>

namespace game {
namespace {

constexpr std::string_view kKeyColumn = "index";
/// For translators and designers; the game doesn't read it.
constexpr std::string_view kNoteColumn = "note";

bool Holds(std::string_view text, char letter) {
    return text.find(letter) != std::string_view::npos;
}

// True for a backslash without an "n" behind it, so also for one that ends the cell. Of two
// backslashes in front of an "n", the first is the stray one.
bool HasStrayBackslash(std::string_view cell) {
    for (size_t at = cell.find('\\'); at != std::string_view::npos; at = cell.find('\\', at + 1)) {
        if (!cell.substr(at).starts_with("\\n")) return true;
    }
    return false;
}

/// Empty for a cell that is read as it was meant.
std::string_view FaultOf(std::string_view cell, std::string_view line) {
    if (HasStrayBackslash(cell)) return "a backslash vanishes from the text. Only \\n, a line break, is known.";
    const auto quotes = std::ranges::count(cell, '"');
    if (quotes == 0) return "";
    // The letter in front of the cell is read straight from the line, so `cell` must point into
    // `line`; the first comparison keeps the start of the line from being read past. In `ab"cd",x`
    // the cutter gives the cell `"cd"`, but the "b" in front of it shows that text was lost.
    const bool opensCell = cell.starts_with('"') && (cell.data() == line.data() || cell.data()[-1] == ',');
    if (opensCell && quotes == 1) return "this quote never closes.";
    if (opensCell && quotes == 2 && cell.ends_with('"')) return "";
    return "a straight quote may only be the very first and last character of a cell. Inside a text write “ and ”.";
}

} // namespace

void CsvMistakes::Add(int line, std::string_view column, std::string message) {
    if (!Wanted()) return;
    // The first 100 mistakes are listed. The 101st becomes the closing note and lifts the count
    // over the limit, so `Wanted` is false from then on.
    if (++mCount > kMostForOneFile) mList->push_back({mFile, line, "further mistakes of this file are not listed."});
    else mList->push_back({mFile, line, std::move(message), fmt::format("{:.40}", column)});
}

void CsvMistakes::CheckHeader(const TypeInfo& type, std::span<const std::string_view> header,
                              std::span<const CsvReadHelper::FieldTypeActionData> columns) {
    if (header.size() == 1 && header[0].find_first_of(";\t") != std::string_view::npos) {
        Add(1, "", "the cells must be parted by commas. Save the file as \"CSV UTF-8 (comma delimited)\".");
        mCount = kMostForOneFile + 1; // Each line would have the same.
        return;
    }
    if (!columns[0].field || columns[0].field->name != kKeyColumn) {
        Add(1, header[0], "the first column must be \"index\", since it gives each row its id.");
    }
    std::set<const Field*> seen;
    for (size_t i = 0; i < header.size() && Wanted(); ++i) {
        const std::string_view name = header[i];
        if (const Field* field = columns[i].field) {
            // Fields are found whatever the letter case, so a name can differ here and still have
            // its field.
            if (field->name != name) Add(1, name, fmt::format("write this name exactly as \"{}\".", field->name));
            if (!seen.insert(field).second) Add(1, name, "this column stands twice.");
        } else if (name.empty()) {
            Add(1, "", fmt::format("column {} has no name.", i + 1));
        } else if (name != kNoteColumn) {
            Add(1, name, fmt::format("{} has no such field.{}", type.name, DidYouMean(name, type.FieldNames())));
        }
    }
}

void CsvMistakes::CheckLine(int line, std::string_view text, std::span<const std::string_view> cells,
                            std::span<const std::string_view> header) {
    // A line can have more cells than the header; those beyond it have no name.
    const auto nameOf = [header](size_t column) { return column < header.size() ? header[column] : ""; };
    const bool hasQuotes = Holds(text, '"');
    if (hasQuotes && Holds(text, '|')) {
        return Add(line, nameOf(cells.size() - 1), "a vertical bar cuts a line that has quotes. Take it out.");
    }
    if (hasQuotes || Holds(text, '\\')) {
        for (size_t i = 0; i < cells.size(); ++i) {
            const std::string_view fault = FaultOf(cells[i], text);
            // One fault is enough for a line. A misplaced quote also moves the cuts, so the number
            // of cells would say little.
            if (!fault.empty()) return Add(line, nameOf(i), std::string(fault));
        }
    }
    // An empty line is cut into one empty cell; it gets no message.
    if (cells.size() != header.size() && !text.empty()) {
        Add(line, "",
            fmt::format("this row has {} cells, but the header has {}.{}", cells.size(), header.size(),
                        cells.size() > header.size() ? " A cell with a comma needs straight quotes around it." : ""));
    }
}

} // namespace game
