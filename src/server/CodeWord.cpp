/*
 * Brings a code into the form in which codes are compared: "Ａ b" with a wide capital becomes "ab".
 */
#include "server/CodeWord.h"

#include "engine/text/Unicode.h"
#include "engine/text/WideLetters.h"

namespace server {

using namespace engine;

std::string CodeWord(std::string_view code) {
    std::string word;
    for (const char32_t letter : ToCodePoints(code)) {
        if (!IsBlank(letter) && !IsInvisible(letter)) AppendCodePoint(word, Narrow(letter));
    }
    return ToLower(word);
}

} // namespace server
