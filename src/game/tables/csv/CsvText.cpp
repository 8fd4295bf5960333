/*
 * Cuts a text into lines, a line into cells, and cleans single cells. Lines and cells are views
 * into the text that was handed in, so it must outlive them; only a cell with a backslash is built
 * anew, in the caller's buffer. The line cutter moves forward only, as its two finders do not look
 * back.
 */
#include "game/tables/csv/CsvText.h"

#include <algorithm>

namespace game {
namespace {

constexpr size_t kNowhere = std::string_view::npos;

// Gives at least one cell, even for an empty line, so callers may use `cells.back()`.
void CutAtCommas(std::string_view line, std::vector<std::string_view>& cells) {
    size_t start = 0;
    for (size_t comma = line.find(','); comma != kNowhere; comma = line.find(',', start)) {
        cells.push_back(line.substr(start, comma - start));
        start = comma + 1;
    }
    cells.push_back(line.substr(start));
}

// Each round cuts what stands before a quote, then puts the quoted cell in place of the last
// piece. `1,"a,b",2` first gives "1" and an empty piece, which becomes `"a,b"`; the rest, "2", has
// no quote and is cut plainly.
void CutAtCommasOutsideQuotes(std::string_view line, std::vector<std::string_view>& cells) {
    for (size_t quote = line.find('"'); quote != kNowhere; quote = line.find('"')) {
        const size_t closingQuote = line.find('"', quote + 1);
        const size_t end = closingQuote == kNowhere ? kNowhere : line.find(',', closingQuote);
        CutAtCommas(line.substr(0, quote), cells);
        if (end == kNowhere) {
            // Only the last cell of a line keeps what stands in front of its quote.
            cells.back() = line.substr(quote - cells.back().size());
            return;
        }
        cells.back() = line.substr(quote, end - quote);
        line.remove_prefix(end + 1);
    }
    CutAtCommas(line, cells);
}

} // namespace

LineCutter::LineCutter(std::string_view text, TableSource source)
    : mText(text),
      mSource(source),
      mAtEnd(text.empty() && source == TableSource::Package),
      mFeeds(text, '\n'),
      mReturns(text, '\r') {}

std::string_view LineCutter::Next() {
    const size_t end = std::min({mFeeds.From(mStart), mReturns.From(mStart), mText.size()});
    const std::string_view line = mText.substr(mStart, end - mStart);
    const std::string_view rest = mText.substr(end);

    const bool builtIn = mSource == TableSource::BuiltIn;
    const size_t lineBreak = rest.starts_with("\r\n") || (builtIn && rest.starts_with("\n\r")) ? 2 : !rest.empty();
    mStart = end + lineBreak;
    // From "a\nb\n" a package file gives two lines, a built-in one three, the last of them empty.
    mAtEnd = builtIn ? lineBreak == 0 : mStart == mText.size();
    ++mLineNumber;
    return line;
}

void CsvReadHelper::GetColumn(std::string_view line, std::vector<std::string_view>& cells) {
    cells.clear();
    // A bar counts only in a line with quotes. `1,"a"|b,c` gives "1" and "b,c".
    const size_t bar = line.find('"') == kNowhere ? kNowhere : line.find('|');
    CutAtCommasOutsideQuotes(line.substr(0, bar), cells);
    if (bar != kNowhere) cells.back() = line.substr(bar + 1);
}

void CsvReadHelper::GetPlainColumn(std::string_view line, std::vector<std::string_view>& cells) {
    cells.clear();
    CutAtCommas(line, cells);
}

std::string_view CsvReadHelper::CleanCell(std::string_view cell, std::string& buffer) {
    cell = Unwrap(cell, '"', '"');
    if (cell.find('\\') == kNowhere) return cell;
    buffer.clear();
    for (size_t i = 0; i < cell.size(); ++i) {
        // An "n" right behind a backslash becomes the line break; any other letter stays, so
        // `a\tb` gives "atb".
        if (cell[i] != '\\') buffer += i > 0 && cell[i - 1] == '\\' && cell[i] == 'n' ? '\n' : cell[i];
    }
    return buffer;
}

} // namespace game
