/*
 * Turns text into numbers and lists, and wraps text in colour tags. The single-number readers go
 * through ReadOrLog, which logs unreadable text and answers 0, while Split2Int and Split2Float go
 * through ReadAll, which leaves unreadable pieces out silently. Both rest on Read, where thousands
 * commas are handled. SplitAtAny returns views into the caller's text, so that text must outlive
 * the pieces.
 */
#include "game/frame/Strings.h"

#include "engine/core/Log.h"
#include "engine/core/Math.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"

namespace game {
namespace {

/// A fraction may have commas between its thousands.
template <class T> std::optional<T> Read(std::string_view text) {
    // Whole numbers, and fractions that begin with a comma, reach the parser with their commas
    // still in.
    if (std::integral<T> || Trim(text).starts_with(',')) return ParseNumber<T>(text);
    // Commas go only from the part before the point or exponent: "1,234.5" is parsed as "1234.5",
    // but "1.2,5" keeps its comma.
    const size_t wholeEnd = std::min(text.find_first_of(".eE"), text.size());
    std::string plain(text.substr(0, wholeEnd));
    std::erase(plain, ',');
    return ParseNumber<T>(plain.append(text.substr(wholeEnd)));
}

template <class T> T ReadOrLog(std::string_view text, std::string_view reader) {
    const std::optional<T> number = Read<T>(text);
    if (!number && !text.empty()) LogError("StringExtension.{}() : {} Parsing Error!", reader, text);
    return number.value_or(0);
}

template <class T> std::vector<T> ReadAll(std::string_view text, std::string_view separators) {
    std::vector<T> numbers;
    for (const std::string_view piece : Text::SplitAtAny(text, separators)) {
        if (const std::optional<T> number = Read<T>(piece)) numbers.push_back(*number);
    }
    return numbers;
}

} // namespace

int ToInt(std::string_view text) {
    // Empty text gives -1 without a log entry, but unreadable text gives 0.
    return text.empty() ? -1 : ReadOrLog<int>(text, "ToInt");
}

uint8_t ToByte(std::string_view text) {
    return ReadOrLog<uint8_t>(text, "ToByte");
}

uint32_t ToUint(std::string_view text) {
    return ReadOrLog<uint32_t>(text, "ToUint");
}

int64_t ToLong(std::string_view text) {
    return ReadOrLog<int64_t>(text, "ToLong");
}

uint64_t ToULong(std::string_view text) {
    return ReadOrLog<uint64_t>(text, "ToULong");
}

float ToFloat(std::string_view text) {
    return ReadOrLog<float>(text, "ToFloat");
}

double ToDouble(std::string_view text) {
    return ReadOrLog<double>(text, "ToDouble");
}

std::vector<uint8_t> ToByteList(std::string_view text, std::string_view separators) {
    text = Trim(text);
    std::vector<uint8_t> bytes;
    // Without separators each letter is read by itself, so "105" gives 1, 0, 5. An unreadable
    // piece stays in the list as 0, so the later bytes keep their positions.
    for (const std::string_view piece : separators.empty() ? Text::Letters(text) : Text::SplitAtAny(text, separators)) {
        bytes.push_back(ToByte(piece));
    }
    return bytes;
}

std::string ToColorTag(std::string_view text, Color color) {
    if (text.empty()) return "EmptyException";
    // Rounds down: 0.5 * 255 is 127.5, which becomes 127 and is written 7F. The colour's own alpha
    // is not used; the tag has FF.
    const auto byte = [](float channel) { return static_cast<int>(Clamp01(channel) * 255); };
    return fmt::format("<color=#{:02X}{:02X}{:02X}FF>{}</color>", byte(color.r), byte(color.g), byte(color.b), text);
}

std::vector<std::string_view> Text::SplitAtAny(std::string_view text, std::string_view separators) {
    if (text.empty()) return {};
    const std::u32string marks = ToCodePoints(separators);
    std::vector<std::string_view> pieces;
    size_t start = 0;
    for (size_t next = 0; next < text.size();) {
        const size_t here = next;
        const char32_t character = ReadCodePoint(text, next);
        const bool parts =
            marks.empty() ? IsBlank(character) || IsLineBreak(character) : marks.find(character) != marks.npos;
        if (!parts) continue;
        // Neighbouring separators leave an empty piece between them: "a,,b" split at "," gives
        // "a", "" and "b".
        pieces.push_back(text.substr(start, here - start));
        // ReadCodePoint has already moved next past the separator, however many bytes that takes.
        start = next;
    }
    pieces.push_back(text.substr(start));
    return pieces;
}

std::vector<std::string_view> Text::Letters(std::string_view text) {
    std::vector<std::string_view> letters;
    // The step runs after the body, so back() is the letter just added, and its length in bytes is
    // cut from the front.
    for (; !text.empty(); text.remove_prefix(letters.back().size())) letters.push_back(FirstLetters(text, 1));
    return letters;
}

std::vector<int> Text::Split2Int(std::string_view text, std::string_view separators) {
    return ReadAll<int>(text, separators);
}

std::vector<float> Text::Split2Float(std::string_view text, std::string_view separators) {
    return ReadAll<float>(text, separators);
}

} // namespace game
