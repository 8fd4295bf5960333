#include "game/tables/csv/CsvText.h"

#include <algorithm>

namespace game {
namespace {

void CutQuotedLine(std::string_view line, std::vector<std::string_view>& cells) {
    size_t start = 0;
    std::optional<size_t> quote;
    bool inQuotes = false;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') {
            inQuotes = !quote;
            quote = quote.value_or(i);
        } else if (line[i] == '|') {
            start = i + 1;
            break;
        } else if (line[i] == ',' && !inQuotes) {
            const size_t from = quote.value_or(start);
            cells.emplace_back(line.data() + from, i - from);
            start = i + 1;
            quote.reset();
        }
    }
    cells.push_back(line.substr(start));
}

} // namespace

LineCutter::LineCutter(std::string_view text, TableSource source)
    : mRest(text), mSource(source), mAtEnd(text.empty() && source == TableSource::Package) {}

std::string_view LineCutter::Next() {
    const std::string_view line(mRest.begin(),
                                std::ranges::find_if(mRest, [](char c) { return c == '\n' || c == '\r'; }));
    mRest.remove_prefix(line.size());
    ++mLineNumber;

    const bool builtIn = mSource == TableSource::BuiltIn;
    const size_t lineBreak = mRest.starts_with("\r\n") || (builtIn && mRest.starts_with("\n\r")) ? 2 : !mRest.empty();
    mRest.remove_prefix(lineBreak);
    mAtEnd = builtIn ? lineBreak == 0 : mRest.empty();
    return line;
}

void CsvReadHelper::GetColumn(std::string_view line, std::vector<std::string_view>& cells) {
    cells.clear();
    if (line.find('"') != std::string_view::npos) return CutQuotedLine(line, cells);
    size_t start = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] != ',') continue;
        cells.emplace_back(line.data() + start, i - start);
        start = i + 1;
    }
    cells.push_back(line.substr(start));
}

std::string_view CsvReadHelper::CleanCell(std::string_view cell, std::string& buffer) {
    cell = Unwrap(cell, '"', '"');
    if (std::ranges::find(cell, '\\') == cell.end()) return cell;
    buffer.clear();
    for (size_t i = 0; i < cell.size(); ++i) {
        if (cell[i] != '\\') buffer += i > 0 && cell[i - 1] == '\\' && cell[i] == 'n' ? '\n' : cell[i];
    }
    return buffer;
}

} // namespace game
