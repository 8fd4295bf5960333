#include "engine/text/FontChain.h"

#include "engine/core/Assets.h"
#include "engine/text/Fonts.h"
#include "engine/text/Unicode.h"

#include <set>

namespace engine {
namespace {

/// Shaping takes quadratic time for a pile of accents, and no language has one so high.
constexpr size_t kMostBytesOfALetter = 64;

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

} // namespace

FontChain::FontChain(const std::vector<std::string>& names) {
    for (const std::string& name : names) mEntries.push_back({name});
}

const Font* FontChain::Entry::Open() {
    if (!font && (font = Assets::Get().Load<Font>(name))) Fonts::Get().Keep(font);
    return font.get();
}

void FontChain::PutFirst(Asset<Font> font) {
    mEntries.insert(mEntries.begin(), {"", std::move(font)});
}

const Font* FontChain::First() {
    return FontFor("");
}

const Font* FontChain::FontFor(std::string_view letter) {
    for (Entry& entry : mEntries) {
        if (const Font* font = entry.Open(); font && Shows(*font, letter)) return font;
    }
    return nullptr;
}

std::string FontChain::MissingLetters(std::string_view text) {
    std::string missing;
    std::set<std::string_view> seen;
    for (size_t begin = 0; begin < text.size();) {
        const std::string_view letter = FirstLetters(text.substr(begin), 1);
        begin += letter.size();
        if (letter != "\t" && seen.insert(letter).second && !FontFor(letter)) missing += letter;
    }
    return missing;
}

} // namespace engine
