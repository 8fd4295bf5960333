#pragma once

// UTF-8, the same on every device whatever its language. A *letter* is what a reader takes for one: a code point
// with its accents, a Hangul syllable, a whole emoji. Each broken byte reads as one `kReplacementMark`.

#include <string>
#include <string_view>

namespace engine {

constexpr char32_t kReplacementMark = 0xfffd;

/// The code point at `offset`, which must lie inside the text and is moved past it.
char32_t ReadCodePoint(std::string_view text, size_t& offset);
void AppendCodePoint(std::string& text, char32_t codePoint);
std::u32string ToCodePoints(std::string_view text);

/// With each accent in one code point with its letter, where there is such: "é" comes in two forms that look alike.
/// Letters of one code point stay as they are, also old Chinese ones that Unicode would take for others.
std::string Composed(std::string_view text);
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

/// Where the letter ends that begins at `offset`; the text's size from its end on.
size_t NextLetter(std::string_view text, size_t offset);
/// Where the letter begins that holds the byte before `offset`; 0 at the start.
size_t PreviousLetter(std::string_view text, size_t offset);
size_t CountLetters(std::string_view text);
std::string_view FirstLetters(std::string_view text, size_t count);

/// Spaces of any width, and the tab.
bool IsBlank(char32_t codePoint);
bool IsLineBreak(char32_t codePoint);
/// Neither blank nor punctuation nor sign.
bool IsLetterOrDigit(char32_t codePoint);
bool IsControl(char32_t codePoint);
/// Controls, joiners and variation selectors: they steer, and have no shape of their own.
bool IsInvisible(char32_t codePoint);
/// Beyond the basic plane, and no rare Chinese as in the surname "𠮷田": emoji, and fancy letters such as "𝓛".
bool IsRareSign(char32_t codePoint);
/// Pictures, flags and keycaps; also old signs such as "♥", which text fonts have.
bool IsEmoji(std::string_view letter);

} // namespace engine
