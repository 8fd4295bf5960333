#include "server/CodeWord.h"

#include "engine/text/Unicode.h"

namespace server {

using namespace engine;

std::string CodeWord(std::string_view code) {
    constexpr char32_t kWider = U'Ａ' - U'A';
    std::string word;
    for (const char32_t letter : ToCodePoints(code)) {
        if (IsBlank(letter) || IsInvisible(letter)) continue;
        AppendCodePoint(word, letter >= U'！' && letter <= U'～' ? letter - kWider : letter);
    }
    return ToLower(word);
}

} // namespace server
