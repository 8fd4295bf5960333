/*
 * Looks for a mail address by trying each @ in turn, checking the character before it and the host
 * after it.
 */
#include "game/help/MailAddress.h"

#include <algorithm>

namespace game {
namespace {

bool IsLetterOrDigit(char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') || (letter >= '0' && letter <= '9');
}

bool MayEndName(char letter) {
    return IsLetterOrDigit(letter) || std::string_view("!#$%&'*+/=?^_`{|}~-").find(letter) != std::string_view::npos;
}

/// A word with hyphens only inside it, a dot, and the start of another word.
bool BeginsWithHost(std::string_view text) {
    const auto dot = std::ranges::find_if(text, [](char letter) { return !IsLetterOrDigit(letter) && letter != '-'; });
    // An empty word or a missing dot must end here, before `*dot` or `dot[1]` can read past the
    // end.
    if (dot == text.begin() || text.end() - dot < 2 || *dot != '.') return false;
    return IsLetterOrDigit(text.front()) && IsLetterOrDigit(dot[-1]) && IsLetterOrDigit(dot[1]);
}

} // namespace

bool HoldsMailAddress(std::string_view text) {
    // Starting at 1 guarantees a character before the @ for `at - 1`.
    for (size_t at = text.find('@', 1); at != text.npos; at = text.find('@', at + 1)) {
        if (MayEndName(text[at - 1]) && BeginsWithHost(text.substr(at + 1))) return true;
    }
    return false;
}

} // namespace game
