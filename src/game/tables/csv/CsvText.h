#pragma once

#include "game/tables/csv/TableSource.h"

#include <vector>

namespace game {

/// Finds one letter again and again, at ever later places. It remembers the next one, or a file that lacks the letter
/// would be searched to its end for each line.
class LetterFinder {
public:
    LetterFinder(std::string_view text, char letter) : mText(text), mLetter(letter), mNext(text.find(letter)) {}

    /// Its first place from `start` on, or `npos`.
    size_t From(size_t start) {
        if (mNext < start) mNext = mText.find(mLetter, start);
        return mNext;
    }
    /// `line` is a part of the text.
    bool IsIn(std::string_view line) {
        const auto start = static_cast<size_t>(line.data() - mText.data());
        return From(start) < start + line.size();
    }

private:
    std::string_view mText;
    char mLetter;
    size_t mNext;
};

/// Cuts a text into lines. In a built-in file "\n\r" is one break too, and a break at the end opens a last line.
class LineCutter {
public:
    LineCutter(std::string_view text, TableSource source);

    bool AtEnd() const { return mAtEnd; }
    std::string_view Next();
    /// The number of the line that `Next` gave last, counted from 1.
    int LineNumber() const { return mLineNumber; }

private:
    std::string_view mText;
    TableSource mSource;
    bool mAtEnd;
    size_t mStart = 0;
    LetterFinder mFeeds;
    LetterFinder mReturns;
    int mLineNumber = 0;
};

namespace CsvReadHelper {

/// Cuts a line into `cells`, which keep their quotes. This is not the CSV of spreadsheets: a doubled quote is no
/// escape, and in a line with quotes the first "|" drops its cell so far and makes the rest of the line the last one.
void GetColumn(std::string_view line, std::vector<std::string_view>& cells);
/// The same, for a line without quotes.
void GetPlainColumn(std::string_view line, std::vector<std::string_view>& cells);

/// Without the quotes at its ends and without backslashes; "\n" becomes a line break. May point into `buffer`.
std::string_view CleanCell(std::string_view cell, std::string& buffer);

/// Without all `opening` characters at its start and all `closing` ones at its end.
constexpr std::string_view Unwrap(std::string_view text, char opening, char closing) {
    while (text.starts_with(opening)) text.remove_prefix(1);
    while (text.ends_with(closing)) text.remove_suffix(1);
    return text;
}

} // namespace CsvReadHelper
} // namespace game
