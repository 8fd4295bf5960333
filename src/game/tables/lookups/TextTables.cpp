/*
 * Finds texts by id in one of two tables, and checks or masks sentences against the forbidden
 * words. CompareFilter and ContainsFilter trim and lower the sentence and match it through
 * FindForbiddenWord, which lowers the words too. ChangeFilter works on the sentence as typed,
 * since its result keeps all that isn't masked.
 */
#include "game/tables/lookups/TextTables.h"

#include "engine/core/Log.h"
#include "engine/text/Unicode.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/TextRows.h"

namespace game {
namespace {

constexpr std::string_view kIdeographicSpace = "\u3000";

bool IsBeyondBasicPlane(char32_t codePoint) {
    return codePoint > 0xffff;
}

std::string TrimmedAndLowered(std::string_view sentence) {
    // Starts out reversed, so a sentence of nothing but blanks leaves begin above end and yields
    // an empty string. For " Ab " begin becomes 1 and end 3, which gives "ab".
    size_t begin = sentence.size();
    size_t end = 0;
    for (size_t offset = 0; offset < sentence.size();) {
        // ReadCodePoint moves offset past the character, so the start is kept for begin, while end
        // takes the offset after it.
        const size_t start = offset;
        const char32_t codePoint = ReadCodePoint(sentence, offset);
        if (IsBlank(codePoint) || IsLineBreak(codePoint)) continue;
        begin = std::min(begin, start);
        end = offset;
    }
    return begin < end ? ToLower(sentence.substr(begin, end - begin)) : "";
}

/// The first for which `test(word in lower case)` holds.
template <class Test> RowRef<FilterTable> FindForbiddenWord(Test test) {
    // An empty word is skipped because find would report it in every sentence.
    return TableStore::Rows<FilterTable>().FindFirst(
        [&](const FilterTable& word) { return !word.text.empty() && test(ToLower(word.text)); });
}

/// An emoji counts as two characters.
size_t MaskLength(std::string_view word) {
    const std::u32string codePoints = ToCodePoints(word);
    // "ab" followed by one emoji is three code points, one of them beyond U+FFFF, so the mask is
    // four characters long.
    return codePoints.size() + std::ranges::count_if(codePoints, IsBeyondBasicPlane);
}

} // namespace

std::string_view TextTables::GetText(int index) {
    const TextRow* row = nullptr;
    if (index > kLastGameTextId) row = TableStore::GetNullableData<ResourceTextTable>(index).Get();
    else row = TableStore::GetNullableData<TextTable>(index).Get();
    if (row) return row->text;
    // Ids of 0 and below give an empty text without a report.
    if (index > 0) NoteMissing(index);
    return "";
}

void TextTables::NoteMissing(int index) {
    GameTableManager* tables = GameTableManager::IsInstance() ? GameTableManager::Instance() : nullptr;
    // The insert succeeds only the first time, so a text that is asked for over and over is logged
    // once.
    if (tables && tables->ReportsMistakes() && tables->mMissingTexts.insert(index).second) {
        LogWarning("There is no text {}.", index);
    }
}

bool TextTables::CheckingSpecialText(std::string_view text) {
    return text.find(kIdeographicSpace) != std::string_view::npos;
}

bool TextTables::CheckingEmoji(std::string_view text) {
    return std::ranges::any_of(ToCodePoints(text), IsRareSign);
}

bool TextTables::CompareFilter(std::string_view sentence) {
    const std::string lowered = TrimmedAndLowered(sentence);
    return FindForbiddenWord([&](const std::string& word) { return lowered == word; }) != nullptr;
}

std::optional<std::string> TextTables::ContainsFilter(std::string_view sentence) {
    const std::string lowered = TrimmedAndLowered(sentence);
    const auto found =
        FindForbiddenWord([&](const std::string& word) { return lowered.find(word) != std::string::npos; });
    return found ? std::optional(found->text) : std::nullopt;
}

std::string TextTables::ChangeFilter(std::string_view sentence, char change) {
    std::string masked(sentence);
    // Each word works on the result of the one before, so table order matters: with "ab" before
    // "abc", the sentence "abc" becomes "**c" and the second word no longer fits.
    for (const RowRef<FilterTable>& word : TableStore::Rows<FilterTable>()) {
        masked = ChangeFilter(masked, word->text, change);
    }
    return masked;
}

std::string TextTables::ChangeFilter(std::string_view sentence, std::string_view word, char change) {
    std::string masked;
    // The sentence shrinks to what follows each hit, so masked text isn't searched again: "xabab"
    // with "ab" gives "x****". An empty word would be found at 0 for ever, hence the test for it.
    for (size_t at = sentence.find(word); !word.empty() && at != std::string_view::npos; at = sentence.find(word)) {
        masked.append(sentence.substr(0, at)).append(MaskLength(word), change);
        sentence.remove_prefix(at + word.size());
    }
    return masked.append(sentence);
}

} // namespace game
