/*
 * Rewrites typed text piece by piece into a new string: one routine swaps single code points, the
 * other drops whole letters.
 */
#include "game/ui/util/TypedText.h"

#include "engine/text/Unicode.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

std::string UIUtils::InUsualLetters(std::string_view typed) {
    std::string text;
    for (const char32_t codePoint : ToCodePoints(Composed(typed)))
        AppendCodePoint(text, codePoint == U'\u3000' ? U' ' : codePoint == U'\'' ? U'’' : codePoint);
    return text;
}

std::string UIUtils::WithoutEmoji(std::string_view typed) {
    std::string text;
    for (size_t begin = 0, end = 0; begin < typed.size(); begin = end) {
        // A letter can be several bytes long, so each round goes on from its end.
        end = NextLetter(typed, begin);
        const std::string_view letter = typed.substr(begin, end - begin);
        if (!TextTables::CheckingEmoji(letter)) text += letter;
    }
    return text;
}

} // namespace game
