/*
 * Finds for each letter the first font in a list that can show it. Fonts are opened only when a
 * search gets to them, so the later ones cost nothing while the earlier suffice. `FontsFor` then
 * goes over the single choices again, to keep a word in one font where some font has all of its
 * letters.
 */
#include "engine/text/FontChain.h"

#include "engine/core/Assets.h"
#include "engine/text/Fonts.h"
#include "engine/text/Unicode.h"

#include <set>

namespace engine {
namespace {

/// Shaping takes quadratic time for a pile of accents, and no language has one so high.
constexpr size_t kMostBytesOfALetter = 64;

// A letter may consist of several code points, and the font must have each one that is visible. An
// empty letter asks for nothing, so every font shows it.
bool Shows(const Font& font, std::string_view letter) {
    if (letter.size() > kMostBytesOfALetter) return false;
    int shapes = 0;
    for (size_t offset = 0; offset < letter.size();) {
        const char32_t codePoint = ReadCodePoint(letter, offset);
        if (IsInvisible(codePoint)) continue;
        if (!font.Has(codePoint)) return false;
        ++shapes;
    }
    // An emoji that is put together from several would fall apart into them.
    return shapes <= 1 || !IsEmoji(letter);
}

enum class Kind { Blank, Sign, Alphabet, EastAsia };

// Judged by the first code point alone. Signs are sorted out before the ranges are looked at, so
// East Asian punctuation doesn't count as `EastAsia`.
Kind KindOf(std::string_view letter) {
    constexpr char32_t kHangulBegins = 0x1100;
    constexpr char32_t kHangulEnds = 0x1200;
    constexpr char32_t kChineseBegins = 0x2e80;
    size_t offset = 0;
    const char32_t first = ReadCodePoint(letter, offset);
    if (IsBlank(first) || IsLineBreak(first)) return Kind::Blank;
    if (!IsLetterOrDigit(first)) return Kind::Sign;
    const bool isKorean = first >= kHangulBegins && first < kHangulEnds;
    return isKorean || first >= kChineseBegins ? Kind::EastAsia : Kind::Alphabet;
}

} // namespace

FontChain::FontChain(const std::vector<std::string>& names) {
    for (const std::string& name : names) mEntries.push_back({name});
}

const Font* FontChain::Entry::Open() {
    // A name that fails to load leaves `font` null and is asked for again at the next search.
    if (!font && (font = Assets::Get().Load<Font>(name))) Fonts::Get().Keep(font);
    return font.get();
}

void FontChain::PutFirst(Asset<Font> font) {
    mEntries.insert(mEntries.begin(), {"", std::move(font)});
}

const Font* FontChain::First() {
    // Any font shows the empty letter, so this is the first one that opens.
    return FontFor("");
}

template <class Test> const Font* FontChain::FirstThat(Test shows) {
    for (Entry& entry : mEntries) {
        if (const Font* font = entry.Open(); font && shows(*font)) return font;
    }
    return nullptr;
}

const Font* FontChain::FontFor(std::string_view letter) {
    return FirstThat([letter](const Font& font) { return Shows(font, letter); });
}

std::vector<const Font*> FontChain::FontsFor(std::span<const std::string_view> letters) {
    std::vector<const Font*> fonts;
    for (const std::string_view letter : letters) fonts.push_back(FontFor(letter));
    // With one font for all letters, or none for any, there is no word to mend.
    if (std::ranges::adjacent_find(fonts, std::not_equal_to()) == fonts.end()) return fonts;

    std::vector<size_t> word; // Signs inside it may come from elsewhere: some fonts have no "’".
    const auto endWord = [&] {
        // An empty word passes through unharmed: the test isn't called, so `word[0]` isn't read.
        if (std::ranges::any_of(word, [&](size_t at) { return fonts[at] != fonts[word[0]]; })) {
            const Font* whole = FirstThat([&](const Font& font) {
                return std::ranges::all_of(word, [&](size_t at) { return Shows(font, letters[at]); });
            });
            // If no font has the whole word, each letter keeps its own choice.
            for (const size_t at : word) fonts[at] = whole ? whole : fonts[at];
        }
        word.clear();
    };
    Kind kind = Kind::Blank;
    for (size_t i = 0; i < letters.size(); ++i) {
        const Kind next = KindOf(letters[i]);
        // A sign neither ends a word nor joins it: in "don’t" the four letters are matched
        // together, and "’" keeps the font it has.
        if (next == Kind::Sign) continue;
        // A change of script ends a word as a blank does, so Latin letters right beside Chinese
        // ones are matched apart.
        if (next != std::exchange(kind, next)) endWord();
        if (next != Kind::Blank) word.push_back(i);
    }
    // Nothing follows the last word to end it.
    endWord();
    return fonts;
}

std::string FontChain::MissingLetters(std::string_view text) {
    std::string missing;
    std::set<std::string_view> seen;
    for (size_t begin = 0; begin < text.size();) {
        const std::string_view letter = FirstLetters(text.substr(begin), 1);
        begin += letter.size();
        // Each missing letter is listed once, in the order of the text. The set's views point into
        // `text`.
        if (letter != "\t" && seen.insert(letter).second && !FontFor(letter)) missing += letter;
    }
    return missing;
}

} // namespace engine
